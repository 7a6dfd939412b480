#include "Engine/Render/Atlas.h"

#include <algorithm>

#define STB_RECT_PACK_IMPLEMENTATION
#define STBRP_STATIC
#pragma clang diagnostic push
#pragma clang diagnostic ignored "-Wunused-function"
#include <stb/stb_rect_pack.h>
#pragma clang diagnostic pop

namespace Engine {

namespace {

constexpr int PageSize = 2048;
constexpr size_t MostPages = 8;

struct Page {
    std::shared_ptr<Texture> Picture = std::make_shared<Texture>(PageSize, PageSize);
    std::vector<stbrp_node> Nodes{PageSize};
    stbrp_context Packer;
    Page() { stbrp_init_target(&Packer, PageSize, PageSize, Nodes.data(), PageSize); }
};

std::vector<std::unique_ptr<Page>> pages;
int generation = 0;

}  // namespace

int Atlas::Generation() { return generation; }

std::shared_ptr<Sprite> Atlas::Add(std::string name, int width, int height, std::span<const uint8_t> rgba) {
    auto sprite = std::make_shared<Sprite>();
    sprite->Name = std::move(name);
    sprite->PixelSize = {width, height};
    if (width > PageSize / 2 || height > PageSize / 2) {  // a page of its own
        sprite->Texture = std::make_shared<Texture>(width, height);
        sprite->Texture->Write(0, 0, width, height, rgba);
        return sprite;
    }
    // One empty pixel around each, so that neighbours do not shine through.
    stbrp_rect place{0, width + 2, height + 2, 0, 0, 0};
    if (pages.empty() || (stbrp_pack_rects(&pages.back()->Packer, &place, 1), !place.was_packed)) {
        if (pages.size() == MostPages) pages.clear(), ++generation;
        pages.push_back(std::make_unique<Page>());
        stbrp_pack_rects(&pages.back()->Packer, &place, 1);
    }
    const std::shared_ptr<Texture>& page = pages.back()->Picture;
    page->Write(place.x + 1, place.y + 1, width, height, rgba);
    sprite->Texture = page;
    const float pixel = 1.0f / PageSize;
    sprite->Uv = {(place.x + 1) * pixel, (place.y + 1) * pixel, width * pixel, height * pixel};
    return sprite;
}

}  // namespace Engine
