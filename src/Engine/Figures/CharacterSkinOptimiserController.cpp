/*
 * Packs the skins of characters bit by bit, so that many requests do not hold up one frame. A
 * request joins one of two queues and is packed at once if this frame has time left; otherwise a
 * routine goes on in the next frames until both queues are empty.
 */
#include "Engine/Figures/CharacterSkinOptimiserController.h"

#include <chrono>

#include "Engine/World.h"

namespace Engine {

CharacterSkinOptimiserController& CharacterSkinOptimiserController::Instance() {
    static CharacterSkinOptimiserController instance;
    return instance;
}

void CharacterSkinOptimiserController::OptimiseCharacterSkin(CharacterOptimiserConfig config) {
    Queue& queue = config.PriorityOptimisation ? _prioritySkinOptimiseQueue : _skinOptimiseQueue;
    // A newer request replaces one for the same skeleton in this queue and waits at its end.
    std::erase_if(queue, [source = config.SourceObject.lock()](const CharacterOptimiserConfig& waiting) {
        return waiting.SourceObject.lock() == source;
    });
    queue.push_back(std::move(config));
    PackWhileThereIsTime();
    if (!IsIdle() && !_rest.IsRunning()) _rest = PackTheRest();
}

Routine CharacterSkinOptimiserController::PackTheRest() {
    do {
        co_await NextFrame();
        PackWhileThereIsTime();
    } while (!IsIdle());
}

void CharacterSkinOptimiserController::PackWhileThereIsTime() {
    const int64_t frame = World::Current().FrameNumber();
    if (std::exchange(_frame, frame) != frame) _spent = 0;
    // Time is checked before each packing, so the last one may run over. The queue is chosen anew
    // each time, priority first.
    while (!IsIdle() && _spent <= LongestTime)
        PackNext(_prioritySkinOptimiseQueue.empty() ? _skinOptimiseQueue : _prioritySkinOptimiseQueue);
}

void CharacterSkinOptimiserController::PackNext(Queue& queue) {
    using Clock = std::chrono::steady_clock;
    const CharacterOptimiserConfig config = std::move(queue.front());
    queue.pop_front();
    const std::shared_ptr<Skeleton> skeleton = config.SourceObject.lock();
    // A skeleton that is gone costs no time, and its callback is not called.
    if (!skeleton) return;
    const auto start = Clock::now();
    skeleton->Pack(config.PixelsPerUnit);
    _spent += std::chrono::duration<double>(Clock::now() - start).count();
    if (config.OnSkinOptimise) config.OnSkinOptimise();
}

}  // namespace Engine
