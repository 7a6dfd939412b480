#pragma once
#include <string>

namespace Engine::Desktop {

void SetClipboard(const std::string& text);
// In the player's browser or mail program; false when there is none.
bool OpenUrl(const std::string& url);
void ShowCursor(bool show);  // of the mouse

}  // namespace Engine::Desktop
