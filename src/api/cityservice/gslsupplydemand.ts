import { resource } from '@/utils/request'
import type { SupplyDemandPost } from './gslsupplyinfo'

/** The board whose posts show once the federation has reviewed them. */
export const gslSupplyDemandApi = resource<SupplyDemandPost>('cityservice/gslsupplydemand')
