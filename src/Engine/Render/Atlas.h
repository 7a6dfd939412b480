#pragma once
#include <functional>

#include "Engine/Render/Painter.h"

namespace Engine {

// Large textures that small pictures share, so that many are drawn in one batch. Nothing leaves them; when there are
// too many, all pictures are forgotten at once.
class TexturePages {
public:
    enum class Keeps { Pixels, Nothing };  // beside what the graphics card has; see CardTexture
    explicit TexturePages(size_t most = 8, Keeps keeps = Keeps::Pixels) : _most(most), _keeps(keeps) {}
    std::shared_ptr<Sprite> Add(std::string name, int width, int height, std::span<const uint8_t> rgba);
    // Raised when everything was forgotten: sprites kept from before still draw, but should be asked for again.
    int Generation() const { return _generation; }
    double Pixels() const;
    void ForEach(const std::function<void(const Texture&)>& act) const;
    // The pages that hold no sprite any more.
    void ForgetUnused();
    void Clear() { _pages.clear(), ++_generation; }

private:
    struct Page;
    std::shared_ptr<Texture> MakeTexture(int width, int height) const;
    void Write(Texture& to, int x, int y, int width, int height, std::span<const uint8_t> rgba) const;
    std::vector<std::shared_ptr<Page>> _pages;
    size_t _most;
    Keeps _keeps;
    int _generation = 0;
};

// The pages that the pictures and glyphs of the canvases share.
class Atlas {
public:
    static std::shared_ptr<Sprite> Add(std::string name, int width, int height, std::span<const uint8_t> rgba) {
        return Pages().Add(std::move(name), width, height, rgba);
    }
    static int Generation() { return Pages().Generation(); }
    static void Clear() { Pages().Clear(); }

private:
    static TexturePages& Pages();
};

}  // namespace Engine
