#include "Engine/Render/Atlas.h"

#include <algorithm>

#include "Engine/Render/CardTexture.h"

#define STB_RECT_PACK_IMPLEMENTATION
#define STBRP_STATIC
#pragma clang diagnostic push
#pragma clang diagnostic ignored "-Wunused-function"
#include <stb/stb_rect_pack.h>
#pragma clang diagnostic pop

namespace Engine {

static constexpr int PageSize = 2048, LeastHeight = 256;

struct TexturePages::Page {
    explicit Page(std::shared_ptr<Texture> picture) : Picture(std::move(picture)) {
        stbrp_init_target(&Packer, PageSize, Picture->Height, Nodes.data(), PageSize);
    }
    std::shared_ptr<Texture> Picture;
    std::vector<stbrp_node> Nodes{PageSize};
    stbrp_context Packer;
};

TexturePages& Atlas::Pages() {
    static TexturePages pages;
    return pages;
}

double TexturePages::Pixels() const {
    double pixels = 0;
    for (const std::shared_ptr<Page>& page : _pages) pixels += static_cast<double>(PageSize) * page->Picture->Height;
    return pixels;
}

void TexturePages::ForEach(const std::function<void(const Texture&)>& act) const {
    for (const std::shared_ptr<Page>& page : _pages) act(*page->Picture);
}

void TexturePages::ForgetUnused() {
    std::erase_if(_pages, [](const std::shared_ptr<Page>& page) { return page->Picture.use_count() == 1; });
}

std::shared_ptr<Texture> TexturePages::MakeTexture(int width, int height) const {
    if (_keeps == Keeps::Nothing) return std::make_shared<CardTexture>(width, height);
    return std::make_shared<Texture>(width, height);
}

void TexturePages::Write(Texture& to, int x, int y, int width, int height, std::span<const uint8_t> rgba) const {
    if (_keeps == Keeps::Nothing) static_cast<CardTexture&>(to).Write(x, y, width, height, rgba);
    else to.Write(x, y, width, height, rgba);
}

std::shared_ptr<Sprite> TexturePages::Add(std::string name, int width, int height, std::span<const uint8_t> rgba) {
    auto sprite = std::make_shared<Sprite>();
    sprite->Name = std::move(name);
    sprite->PixelSize = {width, height};
    if (width > PageSize / 2 || height > PageSize / 2) {  // a page of its own
        sprite->Texture = MakeTexture(width, height);
        Write(*sprite->Texture, 0, 0, width, height, rgba);
        return sprite;
    }
    // The pixels at the edge stand twice, so that neighbours do not shine through where a picture is drawn larger.
    stbrp_rect place{0, width + 2, height + 2, 0, 0, 0};
    const auto fits = [&] { return !_pages.empty() && stbrp_pack_rects(&_pages.back()->Packer, &place, 1); };
    while (!fits()) {
        if (_pages.size() == _most) Clear();
        // Most kinds have few pictures: each page is twice as high as the one before.
        int height = LeastHeight << std::min<size_t>(_pages.size(), 8);
        while (height < place.h) height *= 2;
        _pages.push_back(std::make_shared<Page>(MakeTexture(PageSize, std::min(height, PageSize))));
    }
    const std::shared_ptr<Texture>& page = _pages.back()->Picture;
    std::vector<uint8_t> framed(static_cast<size_t>(width + 2) * (height + 2) * 4);
    for (int y = 0; y < height + 2; ++y)
        for (int x = 0; x < width + 2; ++x) {
            const size_t from =
                static_cast<size_t>(std::clamp(y - 1, 0, height - 1)) * width + std::clamp(x - 1, 0, width - 1);
            std::copy_n(rgba.begin() + static_cast<ptrdiff_t>(from) * 4, 4,
                        framed.begin() + (static_cast<ptrdiff_t>(y) * (width + 2) + x) * 4);
        }
    Write(*page, place.x, place.y, width + 2, height + 2, framed);
    sprite->Texture = page;
    const Vector2 pixel(1.0f / PageSize, 1.0f / static_cast<float>(page->Height));
    sprite->Uv = {(place.x + 1) * pixel.x, (place.y + 1) * pixel.y, width * pixel.x, height * pixel.y};
    return sprite;
}

}  // namespace Engine
