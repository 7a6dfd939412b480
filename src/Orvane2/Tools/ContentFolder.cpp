#include "Orvane2/Tools/ContentFolder.h"

#include <filesystem>
#include <stdexcept>

namespace Orvane2 {

void WorkBesideContent() {
    const std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe");
    for (std::filesystem::path folder = program; folder.has_relative_path();) {
        folder = folder.parent_path();
        if (std::filesystem::is_directory(folder / "content")) return std::filesystem::current_path(folder);
    }
    throw std::runtime_error("There is no folder \"content\" above " + program.string());
}

}  // namespace Orvane2
