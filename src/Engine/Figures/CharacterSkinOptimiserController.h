#pragma once
#include <deque>

#include "Engine/Figures/Skeleton.h"
#include "Engine/Routine.h"

namespace Engine {

struct CharacterOptimiserConfig {
    std::weak_ptr<Skeleton> SourceObject;  // one that is gone by then is left out
    float PixelsPerUnit = 1;
    std::function<void()> OnSkinOptimise;
    bool PriorityOptimisation = false;  // before all who are in no hurry
};

// Packs what people wear, one after the other, so that no frame is long where a whole crowd appears. What somebody
// wears is read at their turn: who changes clothes meanwhile is packed once.
class CharacterSkinOptimiserController {
public:
    static CharacterSkinOptimiserController& Instance();
    inline static double LongestTime = 0.001;  // in a frame, in seconds; one has its turn in any case

    // Takes the place of a request of the same figure that still waits. Where there is time, it is packed at once.
    void OptimiseCharacterSkin(CharacterOptimiserConfig config);

private:
    using Queue = std::deque<CharacterOptimiserConfig>;
    bool IsIdle() const { return _skinOptimiseQueue.empty() && _prioritySkinOptimiseQueue.empty(); }
    void PackWhileThereIsTime();
    void PackNext(Queue& queue);
    Routine PackTheRest();

    Queue _skinOptimiseQueue, _prioritySkinOptimiseQueue;
    Routine _rest;
    int64_t _frame = -1;
    double _spent = 0;  // in that frame
};

}  // namespace Engine
