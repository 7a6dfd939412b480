#include "Orvane2/Research/ResearchLink.h"

#include "Core/Format.h"
#include "Orvane2/Research/ResearchInfo.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/ResearchDesign.h"

namespace Orvane2 {

using SharedModel::Translate;

DESCRIBE_COMPONENT(ResearchLink, Engine::Component)
    MEMBERS(title)
    ACTION(Open)
END

void ResearchLink::Show(const SharedModel::ResearchDesign* missing) {
    _missing = missing;
    title->SetText(missing ? Core::FormatText(Translate("Research {0}"), missing->ResearchName)
                           : Translate("Requires research to unlock"));
}

void ResearchLink::Open() { ResearchInfoPanel::ShowInTree(_missing); }

}  // namespace Orvane2
