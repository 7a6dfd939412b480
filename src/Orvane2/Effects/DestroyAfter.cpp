/*
 * Waits out the duration in a routine begun on start, then destroys its object.
 */
#include "Orvane2/Effects/DestroyAfter.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(DestroyAfter, Engine::Component)
    MEMBERS(duration)
END

Engine::Routine DestroyAfter::End() {
    co_await Engine::Wait(duration);
    Object().Destroy();
}

}  // namespace Orvane2
