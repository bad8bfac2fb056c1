export { departmentChoices } from '@/components/uni-list/departmentChoices'
