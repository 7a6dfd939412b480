#include "Paint"
void Paint() {
    result = Base();
    result.rgb = Painted(result.rgb, local);
}
