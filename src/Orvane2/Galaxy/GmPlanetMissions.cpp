#include "Orvane2/Galaxy/GmMarkers.h"

// The flags of missions around a planet, and the card that one of them opens.
namespace Orvane2 {

void GmPlanetNodeUi::HighlightMissionIndicatorUi(int) {}
void GmPlanetNodeUi::SetFocusMissionIndicator(int) {}
void GmPlanetNodeUi::OnMissionExpandCloseClicked() {}
void GmPlanetNodeUi::UpdateOrRefreshIndicatorUiPosition() {}

}  // namespace Orvane2
