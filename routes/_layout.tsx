export { ErrorBoundary } from '@/session/app-root/ErrorBoundary';
export { RootLayout as default } from '@/session/app-root/RootLayout';
