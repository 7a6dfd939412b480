#pragma once
#include "Engine/Assets/AssetCatalog.h"

// Where a remote host has the files for this version of the game, and what of it is kept here.
namespace Orvane2::AssetPackConfig {

std::string AssetPackBundleVersion();
std::string Address();

std::string FilesFolder();
std::shared_ptr<Engine::AssetCatalog> TryReadCatalog(std::string_view json);  // null for anything else
// Of the present address, as it was at the last start.
std::shared_ptr<Engine::AssetCatalog> KeptCatalog();  // null when there is none
void KeepCatalog(std::string_view json);              // in place of all others
void ForgetCatalog();                                 // the next start fetches it anew
void ClearCache();                                    // everything; also the drawings that were made from the files

}  // namespace Orvane2::AssetPackConfig
