#pragma once

namespace SharedModel {

struct Item;
struct ItemDesign;
struct ParseObject;
struct VipDesign;

// What missing resources and skipped time cost in korrin. A VIP level, where there is one, makes it cheaper.
struct KorrinHelper {
    static int NeedKorrinForGas(int quantity, const VipDesign* vip);
    // For what the held item lacks; only gas and mineral have a price.
    static int GetKorrinNeeded(const Item& held, int quantityNeeded, const VipDesign* vip);
    static int GetKorrinNeeded(const ItemDesign& design, int quantityNeeded, const VipDesign* vip);
    static int NeedKorrinFor(const ParseObject& cost, const VipDesign* vip);
    // Free within the buffer; a negative buffer is none.
    static int GetKorrinNeededForTime(double seconds, const VipDesign* vip, int freeBufferSeconds = -1);

    // ---- Named, but read by nobody ----
    static int NeedKorrinForMineral(int quantity, const VipDesign* vip) { return NeedKorrinForGas(quantity, vip); }
};

}  // namespace SharedModel
