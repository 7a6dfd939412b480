#include "Orvane2/Characters/CaptainPortrait.h"

#include <algorithm>

#include "Core/Codec.h"
#include "Engine/Render/Pictures.h"
#include "Engine/Stage/CameraView.h"
#include "Engine/Template.h"
#include "Orvane2/Alerts/GameAlerts.h"
#include "Orvane2/Api/UserOperations.h"
#include "Orvane2/Session/DataController.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Data/SaveManager.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(CaptainPortrait, Engine::Component)
    MEMBERS(figure, eye)
END

static const TenvoEngine::Stored<std::string> SentLook(TenvoEngine::SaveManager::Saves, "captainPortraitLook", "");

static std::string LookOf(const SharedModel::Character& captain) {
    return std::to_string(captain.Id) + (captain.CharacterLookJson ? Core::ToJson(*captain.CharacterLookJson) : "");
}

void CaptainPortrait::SendIfNew() {
    const SharedModel::Character* const captain = PlayersShip().GetCaptainCharacter();
    if (!captain || _atWork) return;
    const std::string look = LookOf(*captain);
    const bool isKnown = !Player().ProfileImageUrl.IsNullOrEmpty() && look == std::string(SentLook);
    if (!isKnown && look != _refusedLook)
        _atWork = &Engine::TemplateLink("Characters/Portrait")->Instantiate<CaptainPortrait>();
}

// Where nobody is at home yet, they send it there.
void CaptainPortrait::SendAnew() {
    SentLook = _refusedLook = "";
    if (const auto* const data = DataController::Instance(); data && data->Ship()) SendIfNew();
}

Engine::Routine CaptainPortrait::Send() {
    constexpr int Size = 256;
    SharedModel::Character& captain = *PlayersShip().GetCaptainCharacter();
    figure->Show(captain);
    const std::string look = LookOf(captain);
    Engine::Pixels picture;
    std::vector<uint8_t> before;
    const auto isEmpty = [&] { return std::ranges::all_of(picture.Rgba, [](uint8_t part) { return part == 0; }); };
    // No picture is quite like another: here and there a colour is rounded the other way.
    const auto isAlike = [](int one, int other) { return std::abs(one - other) <= 2; };
    do {  // until the clothes are drawn, and drawn finely
        before = std::move(picture.Rgba);
        co_await Engine::Wait(1);
        Engine::Pending<Engine::Pixels> taken;
        Engine::Photograph(*eye, Size, Size, [taken](Engine::Pixels pixels) { taken.Complete(std::move(pixels)); });
        picture = co_await taken;
    } while (isEmpty() || !std::ranges::equal(picture.Rgba, before, isAlike));
    const std::string file = Engine::Pictures::EncodePng(Size, Size, picture.Rgba);
    const auto answer = co_await UploadUserProfileIcon(Core::Base64Encode(file));
    _refusedLook = answer.IsSuccess ? "" : look;
    if (answer.IsSuccess) {
        SentLook = look;
        Player().ProfileImageUrl = answer.Response->UpdatedProfileImageUrl;
    } else {
        TellFailure("Character Profile Icon", answer.Message);
    }
    Object().Destroy();
}

}  // namespace Orvane2
