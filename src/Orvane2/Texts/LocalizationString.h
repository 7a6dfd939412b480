#pragma once
#include "SharedModel/ModelServices.h"

// What the game says where its files cannot be had, in the player's language.
namespace Orvane2::LocalizationString {

using SharedModel::Translate;

inline std::string ErrorLoadingAssetCatalogTitle() { return Translate("Error code 101"); }
inline std::string ErrorAssetVersionTitle() { return Translate("Asset Error"); }
inline std::string ErrorAssetVersionShortDesc() { return Translate("Cannot initialise asset version {0}"); }
inline std::string ErrorTimeOutTitle() { return Translate("Time out!"); }
inline std::string ErrorAssetPackNetworkIssue() { return Translate("Connection Issue!"); }
inline std::string ErrorLoadingSceneAsset() { return Translate("Loading Scene Error"); }

// ---- Named, but read by nobody ----
inline std::string ErrorLoadingAssetTitle() { return Translate("Asset Loading Error"); }
inline std::string ErrorAssetLoadingShortDesc() { return Translate("Cannot load asset {0}"); }
inline std::string ErrorLoadingAssetCatalogShortDesc() { return Translate("Cannot load catalog config"); }
inline std::string ErrorLoadingAssetCatalogDesc() {
    return Translate("Cannot load Remote Catalog config. Config is null or empty.");
}

}  // namespace Orvane2::LocalizationString
