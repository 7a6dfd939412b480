#include "Orvane2/Services/Others.h"

#include "Orvane2/Services/Ads.h"
#include "Orvane2/Services/Analytics.h"
#include "Orvane2/Services/AppServices.h"
#include "Orvane2/Services/Badges.h"
#include "Orvane2/Services/Galaxy.h"
#include "Orvane2/Services/Guide.h"
#include "Orvane2/Services/Notices.h"
#include "Orvane2/Services/Sounds.h"
#include "Orvane2/Services/Story.h"

namespace Orvane2 {

Outside::Outside()
    : Analytics(std::make_shared<Orvane2::Analytics>()),
      AppServices(std::make_shared<Orvane2::AppServices>()),
      Ads(std::make_shared<Orvane2::Ads>()),
      Badges(std::make_shared<Orvane2::Badges>()),
      Story(std::make_shared<Orvane2::Story>()),
      Notices(std::make_shared<Orvane2::Notices>()),
      Galaxy(std::make_shared<Orvane2::Galaxy>()),
      Sounds(std::make_shared<Orvane2::Sounds>()),
      Guide(std::make_shared<Orvane2::Guide>()) {}

Outside& Others() {
    static Outside others;
    return others;
}

}  // namespace Orvane2
