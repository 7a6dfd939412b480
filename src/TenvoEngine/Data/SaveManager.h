#pragma once
#include "Engine/Storage/Storage.h"

namespace TenvoEngine {

// The small values that this machine keeps for the player. Settings and saves are two stores: clearing one leaves the
// other.
class SaveManager {
public:
    // Opens both stores in a folder, which is made when it is missing. Everything else needs that.
    static void Open(const std::string& folder);
    static const std::string& persistentDataPath();
    static Engine::Storage& Settings();
    static Engine::Storage& Saves();

    // ---- Settings ----
    static bool HasKey(std::string_view key) { return Settings().Contains(key); }
    static int GetInt(std::string_view key, int otherwise = 0) { return Settings().GetInt(key, otherwise); }
    static float GetFloat(std::string_view key, float otherwise = 0) {
        return static_cast<float>(Settings().GetDouble(key, otherwise));
    }
    static Core::Text GetString(std::string_view key, Core::Text otherwise = "") {
        return Settings().GetText(key, std::move(otherwise));
    }
    static void SetInt(std::string_view key, int value) { Keep(Settings(), key, Core::ToJson(value)); }
    static void SetFloat(std::string_view key, float value) { Keep(Settings(), key, Core::ToJson(value)); }
    static void SetString(std::string_view key, std::string_view value) { Keep(Settings(), key, value); }
    static void DeleteKey(std::string_view key) { Settings().Remove(key); }
    static void DeleteAll() { Settings().Clear(); }

    // Most values are set to what they were already, and only a write waits for the disk.
    static void Keep(Engine::Storage& store, std::string_view key, std::string_view value) {
        if (store.GetText(key) != value) store.SetText(key, value);
    }
};

// One stored value with its key and what holds until it was set, or if nobody can read it. It is used like a variable.
template <class T>
class Stored {
public:
    constexpr Stored(Engine::Storage& (*store)(), const char* key, T otherwise)
        : _store(store), _key(key), _otherwise(std::move(otherwise)) {}
    operator T() const {
        try {
            return _store().Get<T>(_key, _otherwise);
        } catch (const Core::FormatError&) {
            return _otherwise;
        }
    }
    const Stored& operator=(const T& value) const {
        return SaveManager::Keep(_store(), _key, Core::ToJson(value)), *this;
    }

private:
    Engine::Storage& (*_store)();
    const char* _key;
    T _otherwise;
};

// What the player chose to see in battles, and a few other choices.
namespace SaveDataConfig {

inline constexpr Stored<int> LocalBuildVersion(SaveManager::Settings, "_localBuildVersion", 0);
inline constexpr Stored<int> CurrentChatChannel(SaveManager::Settings, "_curChatChannel", 1);

inline constexpr Stored<bool> HpBarFilter(SaveManager::Saves, "_hpBarFilterKey", true);
inline constexpr Stored<bool> RoomAccessFilter(SaveManager::Saves, "_roomAccessFilterKey", false);
inline constexpr Stored<bool> RoomCrewTargetFilter(SaveManager::Saves, "_roomCrewTargetFilterKey", false);
inline constexpr Stored<bool> PowerControlFilter(SaveManager::Saves, "_powerControlFilterKey", false);
inline constexpr Stored<bool> CameraTransition(SaveManager::Saves, "_cameraTransitionFilterKey", true);
inline constexpr Stored<bool> SplitScreen(SaveManager::Saves, "SplitScreen", false);  // both ships side by side
// Of each of these groups, one is true.
inline constexpr Stored<bool> PathAlwaysFilter(SaveManager::Saves, "_pathAlwaysFilterKey", true);
inline constexpr Stored<bool> PathSelectedFilter(SaveManager::Saves, "_pathSelectedFilterKey", false);
inline constexpr Stored<bool> PathOffFilter(SaveManager::Saves, "_pathOffFilterKey", false);
inline constexpr Stored<bool> TargetAimAlways(SaveManager::Saves, "_targetAimAlways", true);
inline constexpr Stored<bool> TargetAimSelected(SaveManager::Saves, "_targetAimSelected", false);
inline constexpr Stored<bool> TargetAimOff(SaveManager::Saves, "_targetAimOff", false);
inline constexpr Stored<bool> DamageLabelAlways(SaveManager::Saves, "_damageLabelAlways", true);
inline constexpr Stored<bool> DamageLabelSelected(SaveManager::Saves, "_damageLabelSelected", false);
inline constexpr Stored<bool> DamageLabelOff(SaveManager::Saves, "_damageLabelOff", false);

inline constexpr Stored<bool> CollapsiblePanelWeaponCollapse(SaveManager::Saves, "_collapsiblePanelWeapon", false);
inline constexpr Stored<bool> CollapsiblePanelOperationCollapse(SaveManager::Saves, "_collapsiblePanelOperation", true);

}  // namespace SaveDataConfig

}  // namespace TenvoEngine
