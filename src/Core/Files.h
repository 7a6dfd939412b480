#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace Core {

// Fails with the path and the reason.
std::string ReadFile(const std::string& path);
std::optional<std::string> TryReadFile(const std::string& path);
// Written beside and renamed, so that a file is always whole, also after a power cut. Makes the folders above it.
void WriteFile(const std::string& path, std::string_view content);
// The same for a secret: nobody else on this machine can read it.
void WritePrivateFile(const std::string& path, std::string_view content);

}  // namespace Core
