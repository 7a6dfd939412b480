// What befalls painted things. It is drawn with this where a graphic with the paint ShipSkin has the shader Effects.
#define IS_PAINTED
#include "Paint"
#include "Effects"
