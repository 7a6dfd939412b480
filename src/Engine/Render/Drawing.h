#pragma once
#include <array>

#include "Engine/Render/Painter.h"

namespace Engine {

// One of the sheets of card that a drawing is made of. Places are in units of the drawing from its point (0, 0), with Y
// upwards as everywhere in the world.
struct Sheet {
    std::string Name;
    Vector2 Pivot{0};  // the point that a moving sheet turns about
    Rectangle Place;
    std::shared_ptr<Engine::Sprite> Sprite;
};

// A picture of the world: an SVG file of the art folder, whole or as the sheets that the groups at its top are, or a
// PNG where there is none. It is drawn beside the main thread in a few fixed sizes, each of which is kept on the disk
// under the content of the file. So nobody waits for a picture: until the right size is there, the next best one shows,
// or nothing.
class Drawing : public std::enable_shared_from_this<Drawing> {
public:
    // Small ones are groups that may be drawn in the largest size too.
    enum class Parts { Whole, Groups, SmallGroups };
    // The same one for everybody who asks.
    static std::shared_ptr<Drawing> Find(std::string_view path, Parts parts);

    // The paper on which everything of an SVG file lies, known at once. Empty for a PNG.
    Rectangle Frame() const;
    // From the back to the front, in the best size that is there. The size that is asked for comes later.
    const std::vector<Sheet>& At(float pixelsPerUnit);
    bool IsReadyAt(float pixelsPerUnit) const { return _sizes[IndexFor(pixelsPerUnit)].State == State::Ready; }
    // The size that is drawn for it, in pixels for each unit.
    static float SizeFor(float pixelsPerUnit, Parts parts) { return Sizes[IndexFor(pixelsPerUnit, parts)]; }
    // Of an SVG text.
    static std::vector<std::string> GroupNames(std::string_view svg);

    // Raised whenever pictures arrived or were forgotten.
    static int64_t Changes();
    // Whether something that was asked for is not there yet.
    static bool IsAwaited();
    // Takes what was drawn since; part of every frame.
    static void Receive();
    // Until everything that was asked for is there.
    static void WaitForAll();
    // Where drawn pictures are kept; an empty one keeps none. Forgets those in the memory.
    static void SetCacheFolder(std::string folder);
    static void ClearCache();

    // How sharp they are drawn: less than 1 saves memory and time.
    inline static float Detail = 1;

    static constexpr std::array<float, 7> Sizes{0.5f, 1, 2, 4, 8, 16, 32};  // pixels for each unit

    Drawing(std::string path, Parts parts) : _path(std::move(path)), _parts(parts) {}

private:
    static size_t IndexFor(float pixelsPerUnit, Parts parts);
    size_t IndexFor(float pixelsPerUnit) const;
    enum class State { Unknown, Asked, Ready };
    struct Size {
        State State = State::Unknown;
        int64_t SeenAt = 0;  // the frame in which it was last asked for, or shown
        std::vector<Sheet> Sheets;
    };
    friend struct DrawingDesk;
    std::string _path;
    Parts _parts;
    std::array<Size, Sizes.size()> _sizes;
    mutable float _length = 0;  // of the paper's longer side, once it matters
};

}  // namespace Engine
