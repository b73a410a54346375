/*
 * Fetches Firebase's remote values and passes them to the game's server when they are new. Fetch
 * chooses between FetchFirst and FetchAgain, and both end in OnFetchComplete, which answers
 * everyone who asked meanwhile. _values is the copy used for comparing and sending, while the
 * getters read from Firebase's own store.
 */
#include "platform/analytics/FirebaseRemoteConfigManager.h"
#include "core/device/NetworkTime.h"
#include "core/device/Platform.h"
#include "core/values/IntUtil.h"
#include "core/values/StringUtil.h"
#include "data/GameData.h"
#include "engine/base/MainThread.h"
#include "platform/analytics/FirebaseManager.h"

static FirebaseRemoteConfig& Remote()
{
    return FirebaseRemoteConfig::Get();
}

void FirebaseRemoteConfigManager::CheckFirebaseConfig()
{
    if (!Platform::SupportsFirebase() || _isFetching) return;
    // _hasFetched is captured now because OnFetchComplete changes it before the callbacks run. The
    // first success is sent in any case, later ones only after a change, and then with all values.
    Fetch([hadFetched = _hasFetched](bool success, bool changed) {
        if (!success || (hadFetched && !changed)) return;
        GameData::serverApi().DeviceSetFirebaseConfig()->Call({},
                                                              Json::List{Json::Object(_values.begin(), _values.end())});
    });
}

void FirebaseRemoteConfigManager::Fetch(FetchDelegate callback)
{
    constexpr double secondsBetween = 600;
    if (!callback) callback = [](bool, bool) {};
    if (!Platform::SupportsFirebase()) return callback(false, false);
    if (_isFetching) return _fetchCallback.push_back(std::move(callback));
    // Fetched 590 seconds ago is fresh and answered without a request; at 600 a new fetch begins.
    const bool isFresh = (NetworkTime::UtcNow() - Remote().LastFetchTime()).TotalSeconds() < secondsBetween;
    if (_hasFetched && isFresh) return callback(true, false);
    _isFetching = true;
    _fetchCallback.push_back(std::move(callback));
    _hasFetched ? FetchAgain() : FirebaseManager::Init(FetchFirst);
}

void FirebaseRemoteConfigManager::FetchFirst(bool isFirebaseAvailable)
{
    if (!isFirebaseAvailable) return OnFetchComplete(false, false);
    Remote().SetDefaults({{Key::AdvancedMapPackTexture, "A"}});
    Remote().Fetch([](bool success) {
        MainThread::Run([success] {
            if (!success) return OnFetchComplete(false, false);
            // Fetched values take effect only once activated, so this comes before Values is read.
            Remote().Activate();
            _values.clear();
            for (const auto& [key, value] : Remote().Values()) _values[key] = value;
            OnFetchComplete(true, true);
        });
    });
}

// Without new values the former ones still hold.
void FirebaseRemoteConfigManager::FetchAgain()
{
    Remote().Fetch([](bool success) {
        MainThread::Run([success] {
            bool hasChanged = false;
            if (success) {
                Remote().Activate();
                // The |= calls HasChanged for each key even after a change was found, which is
                // needed because that call also stores the new value.
                for (const auto& [key, value] : Remote().Values()) hasChanged |= HasChanged(key, value);
            }
            // Success is told even if this fetch failed, so _hasFetched stays set and the values
            // from before remain in use.
            OnFetchComplete(true, hasChanged);
        });
    });
}

void FirebaseRemoteConfigManager::OnFetchComplete(bool success, bool changed)
{
    // Both flags are set and the queue is emptied before the callbacks run, so one of them may
    // call Fetch again.
    _isFetching = false;
    _hasFetched = success;
    for (const FetchDelegate& callback : std::exchange(_fetchCallback, {})) callback(success, changed);
}

bool FirebaseRemoteConfigManager::HasChanged(const std::string& key, const Json& newValue)
{
    // Stores the new value and compares the former one: "A" replaced by "B" gives true, "B" by "B"
    // false. A key seen for the first time is compared with an empty Json.
    return std::exchange(_values[key], newValue) != newValue;
}

std::string FirebaseRemoteConfigManager::GetString(const std::string& key)
{
    const FirebaseRemoteConfig::Texts values = Remote().Values();
    const auto found = values.find(key);
    return found == values.end() ? "" : found->second;
}

int FirebaseRemoteConfigManager::GetInt(const std::string& key, int defaultValue)
{
    int value = 0;
    return IntUtil::TryParseInt(GetString(key), value) ? value : defaultValue;
}

std::vector<int> FirebaseRemoteConfigManager::GetIntArray(const std::string& key)
{
    std::vector<int> numbers;
    const std::string text = GetString(key);
    if (text.empty()) return numbers;
    // A part that isn't a number becomes 0 instead of being left out, so the others keep their
    // places: "3, x,7" gives 3, 0, 7.
    for (std::string_view part : StringUtil::SplitAt(text, ","))
        if (int& number = numbers.emplace_back(0); !IntUtil::TryParseInt(StringUtil::Trim(part), number)) number = 0;
    return numbers;
}

void FirebaseRemoteConfigManager::Reset()
{
    // The next Fetch is a first one again. Callbacks still waiting are dropped without being
    // called.
    _hasFetched = _isFetching = false;
    _fetchCallback.clear();
    _values.clear();
}
