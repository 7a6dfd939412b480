/*
 * Lets cameras draw into pictures: one as large as an image on the screen, renewed when that
 * changes size, or a single one that is read back. The view keeps its camera disabled until a
 * target is set. The single shot builds a second camera in the same place, which removes its
 * object once it has drawn.
 */
#include "Engine/Stage/CameraView.h"

#include "Engine/Canvas/Canvas.h"
#include "Engine/Render/Renderer.h"

namespace Engine {

DESCRIBE_COMPONENT(CameraView, Component)
    MEMBERS(Camera)
END

// The camera waits for its picture, or else it would draw on the screen.
void CameraView::OnEnable() { OnDisable(); }
void CameraView::OnDisable() {
    if (Engine::Camera* const camera = Camera.TryGet()) camera->SetEnabled(false);
}

void CameraView::LateUpdate() {
    Image* const image = Object().Get<Image>();
    const Vector2 size = glm::round(ScreenBounds(Object()).Size());
    if (!image || !Camera || size.x < 1 || size.y < 1) return;
    std::shared_ptr<Texture>& picture = Camera->Target;
    if (!picture || Vector2(picture->Width, picture->Height) != size) {
        // The name picture refers to the camera's own target, so this sets it; the sprite shares
        // the texture.
        picture = std::make_shared<Texture>(static_cast<int>(size.x), static_cast<int>(size.y));
        image->SetSprite(std::make_shared<Sprite>(Sprite{"camera", picture, {0, 0, 1, 1}, size}));
    }
    if (!Camera->IsEnabled()) Camera->SetEnabled(true);
}

Ray CameraView::ScreenPointToRay(Vector2 point) const {
    const Rectangle place = ScreenBounds(Object());
    return Camera->ViewportPointToRay((point - place.Min()) / place.Size());
}

void Photograph(const Camera& camera, int width, int height, std::function<void(Pixels)> done) {
    Object& object = Object::Create("Photograph");
    Camera& eye = object.Add<Camera>();
    object.SetWorldPosition(camera.Object().WorldPosition());
    object.SetWorldRotation(camera.Object().WorldRotation());
    eye.CopyFrom(&camera);
    // The copy fills its whole picture, whatever part of the screen the camera had.
    eye.Viewport = {0, 0, 1, 1}, eye.Base = nullptr;
    // Warp is not among the described members, so it is set by hand.
    eye.Warp = camera.Warp;
    eye.Target = std::make_shared<Texture>(width, height);
    eye.Drawn.Add([&eye, done = std::move(done)] {
        // Held so that it can be read after the object is destroyed.
        const std::shared_ptr<Texture> picture = eye.Target;
        eye.Object().Destroy();
        done(Renderer::Read(*picture));
    });
}

}  // namespace Engine
