#pragma once
#include <string>

namespace SharedModel {

// Installs the designs of the game's own world: a file for each table, named like its member in a response of all
// designs. An error names the file.
void LoadWorld(const std::string& folder);

}  // namespace SharedModel
