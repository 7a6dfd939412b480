#pragma once
#include <memory>
#include <string>

namespace SharedModel {

struct ListAllDesignsByTypeResponse;

// Reads the designs of the game's own world and installs them: a file for each table, named like its member in a
// response of all designs. An unknown table or member is an error, which names the file and the place.
std::shared_ptr<ListAllDesignsByTypeResponse> LoadWorld(const std::string& folder);

}  // namespace SharedModel
