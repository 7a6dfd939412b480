#pragma once
#include <memory>

// What a part of the client needs of the others, be they above it or not there yet. Each part sets its own when it
// starts; until then nothing happens. Every service has a header of its own beside this one: include that.
namespace Orvane2 {

struct Ads;
struct Analytics;
struct AppServices;
struct Badges;
struct Galaxy;
struct Guide;
struct Notices;
struct Sounds;
struct Story;

struct Outside {
    Outside();

    std::shared_ptr<Orvane2::Analytics> Analytics;
    std::shared_ptr<Orvane2::AppServices> AppServices;
    std::shared_ptr<Orvane2::Ads> Ads;
    std::shared_ptr<Orvane2::Badges> Badges;
    std::shared_ptr<Orvane2::Story> Story;
    std::shared_ptr<Orvane2::Notices> Notices;
    std::shared_ptr<Orvane2::Galaxy> Galaxy;
    std::shared_ptr<Orvane2::Sounds> Sounds;
    std::shared_ptr<Orvane2::Guide> Guide;
};

Outside& Others();

}  // namespace Orvane2
