#pragma once
#include "Engine/Figures/FigureSheet.h"

namespace Engine {

// Somebody's own copy of a figure: what is worn, and how it stands at the moment.
class Skeleton {
public:
    explicit Skeleton(std::shared_ptr<const SkeletonData> data);
    const SkeletonData& Data() const { return *_data; }

    // ---- Looks. Slots are told by their index in the data; -1 is none and does nothing ----
    const std::shared_ptr<const Engine::Skin>& Skin() const { return _skin; }
    // Every slot shows what the skin has for it now. Null is none.
    void SetSkin(std::shared_ptr<const Engine::Skin> skin);
    void SetSlotsToSetupPose();  // attachments, colours and draw order
    const std::shared_ptr<const Attachment>& AttachmentOf(int slot) const;
    void SetAttachment(int slot, std::shared_ptr<const Attachment> attachment);
    // How its part is recoloured: R turns the hue (1 is a whole circle), G multiplies the saturation, B the brightness.
    // They may exceed 1.
    void SetSlotColor(int slot, Color color);
    void SetBuild(std::string_view name) { _build = &_data->FindBuild(name); }
    float ScaleX = 1;  // below 0 looks to the left

    // ---- The moment ----
    // What hangs needs to know how long that took, and how far the whole figure went.
    void Place(const Pose& pose, float seconds, Vector2 moved);
    // Where a bone is, or the hand or foot at the end of a limb.
    std::optional<Frame> FindFrame(std::string_view bone) const;
    Box Bounds() const;
    // The speed in units for each second at which the floor passes under the feet.
    float Stride(const Animation& animation) const;

    struct Shapes {
        std::vector<Vertex> Vertices;
        std::vector<uint32_t> Indices;
        std::shared_ptr<Engine::Texture> Texture;
    };
    // What is worn is put together for a size. That takes a while, and until it is done again it looks as before:
    // CharacterSkinOptimiserController lets everybody have their turn.
    bool IsPacked(float pixelsPerUnit) const;
    void Pack(float pixelsPerUnit);
    // The same memory for all figures; empty until the pictures are there.
    const Shapes& Draw(const Matrix4& transform, uint32_t color) const;

private:
    struct Hanging {
        std::vector<Vector2> Points, Before;
        Frame On;  // what it hung from at the last move
    };
    void PlaceTrails(float seconds, Vector2 moved);

    std::shared_ptr<const SkeletonData> _data;
    const Rig::Build* _build;
    std::shared_ptr<const Engine::Skin> _skin;
    std::vector<SlotState> _slots;
    std::vector<int> _order;
    std::vector<uint8_t> _looks;
    std::optional<FigureSheet> _sheet;
    bool _isPacked = false;      // as it is dressed now
    std::vector<Frame> _frames;  // also those of what hangs from the sheet
    std::vector<Hanging> _hanging;
};

}  // namespace Engine
