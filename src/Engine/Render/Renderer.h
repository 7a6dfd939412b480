#pragma once
#include "Engine/Render/Painter.h"

namespace Engine {

// Brings draw lists to the screen through OpenGL ES. It needs the context of a window.
class Renderer {
public:
    Renderer();
    ~Renderer();
    void Begin(int width, int height, Color background);
    void Draw(const DrawList& list);
    // Draws all that was drawn so far once more, through a shader.
    void Redraw(const Material& lens);

private:
    struct State;
    std::unique_ptr<State> _state;
};

}  // namespace Engine
