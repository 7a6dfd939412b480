#include "Core/Log.h"
#include "Engine/Object.h"

namespace Orvane2 {

// Tells the log whenever the layout changes the rectangle of its object.
class RectTest : public Engine::Component {
public:
    void OnRectangleChanged() override { Core::Log(Core::LogLevel::Info, "OnRectTransformDimensionsChange"); }
    COMPONENT
};

DESCRIBE_COMPONENT(RectTest, Engine::Component)
END

}  // namespace Orvane2
