// Torn card that was painted. It is drawn with this where a graphic with the paint ShipSkin has the shader TornCard.
#define IS_PAINTED
#include "Paint"
#include "TornCard"
