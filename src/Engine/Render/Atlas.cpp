#include "Engine/Render/Atlas.h"

#include <algorithm>

#define STB_RECT_PACK_IMPLEMENTATION
#define STBRP_STATIC
#pragma clang diagnostic push
#pragma clang diagnostic ignored "-Wunused-function"
#include <stb/stb_rect_pack.h>
#pragma clang diagnostic pop

namespace Engine {

// Many kinds of pictures never fill more than a small page.
static constexpr int PageSize = 2048, FirstPageSize = PageSize / 2;

struct TexturePages::Page {
    std::shared_ptr<Texture> Picture;
    std::vector<stbrp_node> Nodes;
    stbrp_context Packer;
    explicit Page(int size) : Picture(std::make_shared<Texture>(size, size)), Nodes(static_cast<size_t>(size)) {
        stbrp_init_target(&Packer, size, size, Nodes.data(), size);
    }
};

TexturePages& Atlas::Pages() {
    static TexturePages pages;
    return pages;
}

std::shared_ptr<Sprite> TexturePages::Add(std::string name, int width, int height, std::span<const uint8_t> rgba) {
    auto sprite = std::make_shared<Sprite>();
    sprite->Name = std::move(name);
    sprite->PixelSize = {width, height};
    if (width > PageSize / 2 || height > PageSize / 2) {  // a page of its own
        sprite->Texture = std::make_shared<Texture>(width, height);
        sprite->Texture->Write(0, 0, width, height, rgba);
        return sprite;
    }
    // The pixels at the edge stand twice, so that neighbours do not shine through where a picture is drawn larger.
    stbrp_rect place{0, width + 2, height + 2, 0, 0, 0};
    if (_pages.empty() || (stbrp_pack_rects(&_pages.back()->Packer, &place, 1), !place.was_packed)) {
        if (_pages.size() == _most) Clear();
        const bool isSmall = _pages.empty() && std::max(place.w, place.h) <= FirstPageSize;
        _pages.push_back(std::make_shared<Page>(isSmall ? FirstPageSize : PageSize));
        stbrp_pack_rects(&_pages.back()->Packer, &place, 1);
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
    page->Write(place.x, place.y, width + 2, height + 2, framed);
    sprite->Texture = page;
    const float pixel = 1.0f / static_cast<float>(page->Width);
    sprite->Uv = {(place.x + 1) * pixel, (place.y + 1) * pixel, width * pixel, height * pixel};
    return sprite;
}

}  // namespace Engine
