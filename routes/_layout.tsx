export { ErrorBoundary } from '@/session/root/ErrorBoundary';
export { RootLayout as default } from '@/session/root/RootLayout';
