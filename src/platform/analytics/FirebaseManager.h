#pragma once
#include "platform/services/FirebaseServices.h"
#include <vector>

// Starts Firebase once a run, for players who are signed in and older than 15. The other Firebase classes ask it.
class FirebaseManager {
public:
    using Callback = std::function<void(bool isAvailable)>;
    static void Init(Callback callback);
    static bool IsRequiredAge();
    static bool IsInitialized() { return _isInitialized; }
    static bool IsInitializing() { return _isInitializing; }
    static FirebaseApp::DependencyStatus DependencyStatus() { return _dependencyStatus; }
    static bool IsAvailable() { return _dependencyStatus == FirebaseApp::DependencyStatus::Available; }
    static void Dispose(); // a new run begins with nothing checked

private:
    static void OnFirebaseInitialized(FirebaseApp::DependencyStatus status);

    static inline FirebaseApp::DependencyStatus _dependencyStatus = FirebaseApp::DependencyStatus::Unchecked;
    static inline bool _isInitialized = false, _isInitializing = false;
    static inline std::vector<Callback> _initializeCallback;
};
