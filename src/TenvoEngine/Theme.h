#pragma once
#include <string>
#include <string_view>

namespace TenvoEngine {

// The one look of the game, in one file: its colours, and the texts, spaces, corners and times that all templates take
// from it as "$Name". A change there changes every screen.
class Theme {
public:
    // Before the first template is loaded. Fails when the file is missing or broken.
    static void Load(const std::string& path = "content/theme.json");
    // By its key: "Click", "error", "menuOpen". Gives the number of what plays; 0, and silence, where there is none.
    static int PlaySound(std::string_view key);
};

}  // namespace TenvoEngine
