#pragma once
#include "Engine/Render/Painter.h"
#include "Engine/Render/Svg.h"

namespace Engine {

// Brings draw lists to the screen through OpenGL ES. It needs the context of a window.
class Renderer {
public:
    Renderer();
    ~Renderer();
    void Begin(int width, int height, Color background);
    void Draw(const DrawList& list);

    // What was drawn into a picture.
    static Pixels Read(const Texture& target);

private:
    struct State;
    std::unique_ptr<State> _state;
};

}  // namespace Engine
