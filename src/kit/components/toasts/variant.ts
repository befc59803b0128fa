import { faCircleCheck } from '@fortawesome/free-solid-svg-icons/faCircleCheck'
import { faCircleInfo } from '@fortawesome/free-solid-svg-icons/faCircleInfo'
import type { ToastVariant } from '../../../base/app/stores/toastStore'

const BACKGROUNDS: Record<ToastVariant, string> = {
  error: 'rgba(238,32,13,0.72)',
  warning: 'rgba(239,107,14,0.72)',
  success: 'rgba(20,202,86,0.72)',
  info: 'rgba(13,167,240,0.72)',
}

export const getToastVariant = (variant: ToastVariant) => ({
  icon: variant === 'success' ? faCircleCheck : faCircleInfo,
  backgroundColor: BACKGROUNDS[variant],
})
