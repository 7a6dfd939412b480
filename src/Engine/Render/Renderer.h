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
    // Draws all that was drawn so far once more, through a shader.
    void Redraw(const Material& lens);

    // Another number after each opening or closing of a window: what the graphics card had is gone.
    static int Window();
    // What was drawn into a picture.
    static Pixels Read(const Texture& target);

private:
    struct State;
    std::unique_ptr<State> _state;
};

}  // namespace Engine
