#pragma once
#include "engine/base/Json.h"
#include <functional>
#include <map>
#include <string>
#include <vector>

// Values of the program that its makers can change from afar, fetched at most every ten minutes.
class FirebaseRemoteConfigManager {
public:
    using FetchDelegate = std::function<void(bool success, bool changed)>;
    struct Key {
        static constexpr const char* AdvancedMapPackTexture = "advancedMapPackTexture";
    };

    static void CheckFirebaseConfig(); // fetches them, and tells the backend when they are new
    static bool HasFetched() { return _hasFetched; }
    static bool IsFetching() { return _isFetching; }
    static const std::map<std::string, Json>& Values() { return _values; }
    static void Fetch(FetchDelegate callback);

    static std::string GetString(const std::string& key);
    static int GetInt(const std::string& key, int defaultValue);
    static std::vector<int> GetIntArray(const std::string& key);          // parts that are no numbers read as 0
    static bool HasChanged(const std::string& key, const Json& newValue); // and remembers the new one
    static void Reset();                                                  // as in a new run

private:
    static void FetchFirst(bool isFirebaseAvailable);
    static void FetchAgain();
    static void OnFetchComplete(bool success, bool changed);

    static inline bool _hasFetched = false, _isFetching = false;
    static inline std::vector<FetchDelegate> _fetchCallback;
    static inline std::map<std::string, Json> _values;
};
