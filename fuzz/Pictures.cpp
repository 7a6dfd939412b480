// Portraits and photographs of strangers: the server looks at them, and so does every game that shows them.
#include <cstdint>
#include <numeric>
#include <string>

#include "Engine/Render/Pictures.h"

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    const std::string file(reinterpret_cast<const char*>(data), size);
    if (const auto pixels = Engine::Pictures::DecodePixels(file, 512)) {
        volatile int readsAll = std::accumulate(pixels->Rgba.begin(), pixels->Rgba.end(), 0);
        (void)readsAll;
    }
    return 0;
}
