/*
 * Checks once whether Firebase can be used and tells those who asked. Calls made during the check
 * wait in _initializeCallback; others that start no check are answered at once.
 */
#include "platform/analytics/FirebaseManager.h"
#include "backend/Zorv.h"
#include "core/device/Platform.h"
#include "engine/base/MainThread.h"

bool FirebaseManager::IsRequiredAge()
{
    return Zorv::Age() > 15;
}

void FirebaseManager::Init(Callback callback)
{
    if (!callback) callback = [](bool) {};
    if (!Platform::SupportsFirebase()) return callback(false);
    if (_isInitializing) return _initializeCallback.push_back(std::move(callback));
    // A check that failed counts as done too, and isn't repeated until Dispose.
    if (_isInitialized || !Zorv::IsLoggedIn() || !IsRequiredAge()) return callback(IsAvailable());
    _isInitializing = true;
    _initializeCallback.push_back(std::move(callback));
    FirebaseApp::Get().CheckAndFixDependencies(Platform::isDevelopment(), [](FirebaseApp::DependencyStatus status) {
        // Brings the result to the main thread, where the state changes and the callbacks run.
        MainThread::Run([status] { OnFirebaseInitialized(status); });
    });
}

void FirebaseManager::OnFirebaseInitialized(FirebaseApp::DependencyStatus status)
{
    _isInitialized = true;
    _isInitializing = false;
    _dependencyStatus = status;
    // The queue is emptied first, so a callback may call Init again without changing the list
    // being walked.
    for (const Callback& callback : std::exchange(_initializeCallback, {})) callback(IsAvailable());
}

void FirebaseManager::Dispose()
{
    if (IsAvailable()) FirebaseApp::Get().Dispose();
    _dependencyStatus = FirebaseApp::DependencyStatus::Unchecked;
    _isInitialized = _isInitializing = false;
    _initializeCallback.clear();
}
