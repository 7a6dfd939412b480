#pragma once
#include "Engine/Figures/SkeletonData.h"

// Everything that somebody wears, put together: one picture with all parts, so that a figure is one batch (and most
// figures share theirs), cut into triangles that the frames carry.
namespace Engine {

// What becomes of a colour when its hue turns by a part of a circle, and its saturation and brightness are multiplied.
Color Recoloured(Color color, Color change);

struct SlotState {
    std::shared_ptr<const Engine::Attachment> Attachment;
    Engine::Color Color;
};

class FigureSheet {
public:
    // Nothing is shown before all parts are there, in whatever size. `order` are the slots from the back to the front.
    FigureSheet(const SkeletonData& data, std::span<const SlotState> slots, std::span<const int> order,
                float pixelsPerUnit);

    // Another size is needed, or better pictures have come since.
    bool IsOutdated(float pixelsPerUnit) const;
    bool IsWaiting() const { return !_isFinal && Pieces.empty(); }
    // Shown in place of one that is waiting, and outdated as soon as that is.
    void StandInFor(const FigureSheet& waiting);

    struct Corner {
        int Frame;
        Vector2 Local, Uv, Rest;  // from its frame; in the texture; on somebody who stands straight
    };
    static constexpr uint8_t Always = 255;
    struct Piece {
        int Slot;
        uint8_t Look;  // for which word it is shown; 0 as long as the slot has nothing for the one that is asked for
        Vector2 Center, HalfSize;  // on somebody who stands straight
        float UvPerUnit;           // across
        uint32_t FirstCorner, EndCorner, FirstIndex, EndIndex;
    };
    // Hair or cloth that hangs from a frame and follows late, over frames of its own.
    struct Trail {
        int On, FirstFrame, Bones;
        Vector2 Pivot, Way;  // from its frame; one bone's way at rest
        float Stiff, Weight;
    };

    std::vector<Piece> Pieces;  // from the back to the front
    std::vector<Corner> Corners;
    std::vector<uint32_t> Indices;  // from the first corner of the piece
    std::vector<Trail> Trails;
    int FrameCount;  // those of the rig, the floor, those of the trails
    std::shared_ptr<Engine::Texture> Texture;
    std::vector<uint64_t> Looks;  // by slot: a bit for each word that it has something for

private:
    struct Part;
    void Collect(const SkeletonData& data, std::span<const SlotState> slots, std::span<const int> order,
                 std::vector<Part>& parts);
    void Pack(std::vector<Part>& parts);
    struct Row {
        int First;
        std::vector<Vector2> Rest;
    };
    Row RowOf(const SkeletonData& data, const Part& part);
    void Cut(const Part& part, const Row& row);
    int Edge() const;

    Rectangle _place;  // of the common picture in its texture
    Vector2 _size{1};  // in pixels
    float _wanted;     // pixels for each unit
    bool _isFinal = true;
    int64_t _changes;
};

}  // namespace Engine
