#pragma once
#include "Engine/Figures/SkeletonData.h"
#include "Engine/Figures/Skin.h"

namespace Engine {

// Somebody's own copy of a figure: what is worn, and how it stands at the moment.
class Skeleton {
public:
    explicit Skeleton(std::shared_ptr<const SkeletonData> data);
    const SkeletonData& Data() const { return *_data; }

    // ---- Looks; slots are told by their index in the data ----
    const std::shared_ptr<const Engine::Skin>& Skin() const { return _skin; }
    void SetSkin(std::shared_ptr<const Engine::Skin> skin);  // null for none; every slot shows what the skin has for it
    void SetSlotsToSetupPose();                              // attachments, colours and draw order
    const std::shared_ptr<const Attachment>& AttachmentOf(int slot) const { return _slots[slot].Attachment; }
    void SetAttachment(int slot, std::shared_ptr<const Attachment> attachment);
    // How the part is recoloured: R turns its hue (1 is a whole circle), G multiplies its saturation, B its brightness.
    // They may exceed 1.
    Color SlotColor(int slot) const { return _slots[slot].Color; }
    void SetSlotColor(int slot, Color color);
    const std::vector<int>& DrawOrder() const { return _drawOrder; }  // slots from the back to the front
    void SetDrawOrder(std::vector<int> slots);

    float ScaleX = 1;  // below 0 looks to the left

private:
    struct Slot {
        std::shared_ptr<const Engine::Attachment> Attachment;
        Engine::Color Color;
    };
    std::shared_ptr<const SkeletonData> _data;
    std::shared_ptr<const Engine::Skin> _skin;
    std::vector<Slot> _slots;
    std::vector<int> _drawOrder;
};

}  // namespace Engine
