#include "SharedModel/Models/User/UserPromotions.h"

#include <cmath>

#include "Core/Numbers.h"
#include "Core/Strings.h"
#include "SharedModel/Constant.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/Helpers/KorrinHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/PromotionDesign.h"
#include "SharedModel/Models/Designs/VipDesign.h"
#include "SharedModel/Models/ParseObjectExtension.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace SharedModel {

// "12x3, 7" is promotion 12 three times and promotion 7 once.
static ParseEntities ParsePromotions(std::string_view text) {
    ParseEntities promotions;
    for (std::string_view entry : Core::SplitKeepEmpty(text, ',')) {
        int id, count;
        if (ParseObject::TryParseIdAndCount(entry, id, count)) promotions.emplace_back(id, count);
        else if (const std::optional<int> single = Core::TryParseInt(entry)) promotions.emplace_back(*single, 1);
    }
    return promotions;
}

const ParseEntities& UserPromotions::ActivatedPromotionData() const {
    const Text& text = Self().ActivatedPromotions;
    if (_activatedPromotionsText != text) {
        _activatedPromotions = ParsePromotions(text);
        _activatedPromotionsText = text;
    }
    return _activatedPromotions;
}

void UserPromotions::UnlockPromotionDesignId(int promotionDesignId) {
    ActivatedPromotionData();
    ParseObjectExtensions::Upsert(_activatedPromotions, promotionDesignId, 1);
}

std::string UserPromotions::ActivatedPromotionDataToCsv() const {
    std::vector<std::string> entries;
    for (const ParseEntity& promotion : ActivatedPromotionData())
        entries.push_back(std::to_string(promotion.designId) + "x" + std::to_string(promotion.count));
    return Core::Join(entries, ",");
}

std::vector<int> UserPromotions::ActivativePromotions() const {
    std::vector<int> ids;
    for (const ParseEntity& promotion : ActivatedPromotionData()) ids.push_back(promotion.designId);
    return ids;
}

// The pack that the promotion sells; "" where it sells none.
static std::string_view PackOf(const ParseEntity& promotion) {
    const PromotionDesign* design = PromotionDesign::FindById(promotion.designId);
    return design ? std::string_view(design->PackId) : "";
}

int UserPromotions::IapPurchaseCount() const {
    int count = 0;
    for (const ParseEntity& promotion : ActivatedPromotionData())
        if (!PackOf(promotion).empty()) count += promotion.count;
    return count;
}

double UserPromotions::AvgPromotionPackPrice() const {
    int64_t count = 0, total = 0;
    for (const ParseEntity& promotion : ActivatedPromotionData()) {
        const std::string_view pack = PackOf(promotion);
        const int64_t price = pack.empty() ? 0 : PromotionDesign::GetProductPriceInCent(pack);
        if (price < 1) continue;
        count += promotion.count;
        total += price * promotion.count;
    }
    return count == 0 ? 0 : static_cast<double>(total) / static_cast<double>(count);
}

bool UserPromotions::TryBonusIapReward(const PromotionDesign* bonusPromotionDesign, const ParseObject& originalReward,
                                       ParseObject& additional) const {
    additional = ParseObject();
    if (bonusPromotionDesign) {
        if (bonusPromotionDesign->PromotionType != PromotionType::PromotionBonus)
            throw Core::ArgumentError(
                "bonusPromotionDesign should be a PromotionType.PromotionBonus type promotion design.");
        if (bonusPromotionDesign->PercentageBonus) {
            additional = originalReward * *bonusPromotionDesign->PercentageBonus / 100;
            std::erase_if(additional.Items,
                          [](const ParseEntity& item) { return item.designId == Constant::DOVE_ITEM_DESIGN_ID; });
        }
        additional.Add(bonusPromotionDesign->RewardString);
        return true;
    }
    const VipDesign* vip = CurrentVipDesign();
    if (!vip) return false;
    if (const int korrin = originalReward.Korrin(); korrin > 0)
        additional.AddKorrin(std::max(vip->ApplyToKorrinReceived(korrin) - korrin, 0));
    if (const int xp = originalReward.Xp(); xp > 0) additional.AddXp(std::max(vip->ApplyToXpReceived(xp) - xp, 0));
    return true;
}

bool UserPromotions::IsVip() const { return Self().VipExpiryDate > DateTimeHelper::UtcNow(); }

const VipDesign* UserPromotions::CurrentVipDesign() const {
    return VipDesign::UserVipDesign(Self().PurchaseRewardPoints);
}

// The last minutes of a wait are free.
static constexpr int FreeSeconds = 300;

int UserPromotions::GetKorrinNeededToSpeedUp(double timeNeededInSeconds) const {
    return KorrinHelper::GetKorrinNeededForTime(std::trunc(timeNeededInSeconds), CurrentVipDesign(), FreeSeconds);
}

static int WholeHoursSince(DateTime date) { return Core::FloorToInt((DateTimeHelper::UtcNow() - date).TotalHours()); }

int UserPromotions::CreateHours() const { return WholeHoursSince(Self().CreationDate); }

int UserPromotions::LastPurchaseHours() const {
    return WholeHoursSince(Self().LastPurchaseDate.value_or(DateTime::Max));
}

// ---- Named, but read by nobody ----

bool UserPromotions::IsVIP() {
    const std::shared_ptr<ORVUser> player = Services().Client->User();
    return player && player->VipExpiryDate > DateTimeHelper::UtcNow();
}

int UserPromotions::ExtraCrewDraws() const { return OrBlank(CurrentVipDesign()).ExtraStarbarPatrons; }

}  // namespace SharedModel
