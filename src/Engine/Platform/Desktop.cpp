#include "Engine/Platform/Desktop.h"

#include <SDL2/SDL.h>

#include "Core/Log.h"

namespace Engine::Desktop {

void SetClipboard(const std::string& text) {
    if (SDL_SetClipboardText(text.c_str()) < 0) Core::LogError(std::string("Cannot copy a text: ") + SDL_GetError());
}

bool OpenUrl(const std::string& url) { return SDL_OpenURL(url.c_str()) == 0; }

void ShowCursor(bool show) { SDL_ShowCursor(show ? SDL_ENABLE : SDL_DISABLE); }

}  // namespace Engine::Desktop
