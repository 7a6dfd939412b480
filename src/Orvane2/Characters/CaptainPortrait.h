#pragma once
#include "Engine/Stage/Camera.h"
#include "Orvane2/Characters/CharacterAtlasController.h"

namespace Orvane2 {

// Takes a picture of the captain's head, by which other players know who it is, and sends it to the server. Only once
// for each look; then its object is gone.
class CaptainPortrait : public Engine::Component {
public:
    Engine::Handle<CharacterAtlasController> figure;
    Engine::Handle<Engine::Camera> eye;  // stays inactive: it only tells from where the picture is taken

    static void SendIfNew();  // at home, and whenever the captain may look different
    static void SendAnew();   // what others see may be broken
    void OnStart() override { Send(); }
    COMPONENT

private:
    Engine::Routine Send();
    inline static Engine::Handle<CaptainPortrait> _atWork;
    inline static std::string _refusedLook;  // the player has read why: it is not sent again with each change
};

}  // namespace Orvane2
