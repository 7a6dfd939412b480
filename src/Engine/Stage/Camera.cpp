/*
 * Gives the matrices, pixel rectangles and rays of cameras, and keeps the list of enabled ones in
 * drawing order. Points go from the world through the view matrix into camera space, then through
 * the projection to -1 to 1, and from there to viewport and screen; the inverse functions walk the
 * same way back. A camera with a Base takes its rectangle and picture from it, down the whole
 * chain.
 */
#include "Engine/Stage/Camera.h"

#include <algorithm>
#include <glm/ext/matrix_clip_space.hpp>
#include <glm/ext/matrix_transform.hpp>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include "Engine/Canvas/Canvas.h"
#include "Engine/World.h"

namespace Engine {

DESCRIBE_COMPONENT(Camera, Component)
    MEMBERS(IsOrthographic, FieldOfView, OrthographicSize, NearClip, FarClip, Viewport, LayerMask, TouchMask, Order,
            Base, Background)
END

static std::vector<Camera*> cameras;

const std::vector<Camera*>& Camera::All() {
    const auto isLower = [](const Camera* a, const Camera* b) { return a->Order < b->Order; };
    // Order can change at any time, so it is checked on each call; equal ones keep their places in
    // the list.
    if (!std::ranges::is_sorted(cameras, isLower)) std::ranges::stable_sort(cameras, isLower);
    return cameras;
}
void Camera::TellDrawn() {
    const auto hasListeners = [](const Camera* camera) { return camera->IsDrawn() && camera->Drawn.HasSubscribers(); };
    if (std::ranges::none_of(cameras, hasListeners)) return;
    // Handles, since a listener may destroy a camera that is still to be told.
    std::vector<Handle<Camera>> drawn;
    std::ranges::copy_if(cameras, std::back_inserter(drawn), hasListeners);
    for (const Handle<Camera>& camera : drawn)
        if (camera) World::Guard(camera->Object().Path() + ", drawn", [&] { camera->Drawn(); });
}

void Camera::OnEnable() { cameras.push_back(this); }
void Camera::OnDisable() { std::erase(cameras, this); }

Vector3 Camera::Forward() const { return glm::normalize(Vector3(Object().WorldMatrix()[2])); }

Matrix4 Camera::ViewMatrix() const {
    Matrix4 place = Object().WorldMatrix();
    // Without the scale, distances in camera space stay those of the world.
    for (int axis = 0; axis < 3; ++axis) place[axis] = glm::normalize(place[axis]);
    return glm::inverse(place);
}

Rectangle Camera::PixelRectangle() const {
    if (Base) return Base->PixelRectangle();
    const Vector2 screen = Target ? Vector2(Target->Width, Target->Height) : Canvas::Screen();
    // A viewport of {0.5, 0, 0.5, 1} on 1920 by 1080 gives {960, 0, 960, 1080}.
    return {Viewport.X * screen.x, Viewport.Y * screen.y, Viewport.Width * screen.x, Viewport.Height * screen.y};
}

Matrix4 Camera::ProjectionMatrix() const {
    // At least 1 pixel, so that the aspect does not divide by zero.
    const Vector2 size = glm::max(PixelRectangle().Size(), 1.0f);
    const float aspect = size.x / size.y, height = OrthographicSize;
    const Matrix4 lens = IsOrthographic
                             ? glm::orthoLH_NO(-height * aspect, height * aspect, -height, height, NearClip, FarClip)
                             : glm::perspectiveLH_NO(glm::radians(FieldOfView), aspect, NearClip, FarClip);
    return lens * Warp;
}

View Camera::View() const {
    Engine::View view{ProjectionMatrix() * ViewMatrix(), PixelRectangle(), glm::determinant(Warp) < 0, Picture()};
    if (!view.Target) return view;
    if (!Base) view.Background = Background;
    // The rows of a picture run from the top.
    view.Projection = glm::scale(Matrix4(1), {1, -1, 1}) * view.Projection;
    // Measured from the other edge: Y 100 and height 200 in a picture of 600 become 600 - 300 =
    // 300.
    view.Viewport.Y = static_cast<float>(view.Target->Height) - view.Viewport.Max().y;
    // Turning the rows over mirrors once more, which cancels a mirroring Warp.
    view.IsMirrored = !view.IsMirrored;
    return view;
}

bool Camera::IsDrawn() const {
    return Base ? Base->IsActive() && Base->IsDrawn() : Viewport.Width > 0 && Viewport.Height > 0;
}

static Vector3 Project(const Matrix4& matrix, Vector3 point) {
    const Vector4 projected = matrix * Vector4(point, 1);
    return Vector3(projected) / projected.w;
}

Vector3 Camera::WorldToViewportPoint(Vector3 world) const {
    const Vector3 seen(ViewMatrix() * Vector4(world, 1));
    // The third number is the depth in camera space, not the projected one.
    return {Vector2(Project(ProjectionMatrix(), seen)) * 0.5f + 0.5f, seen.z};
}

Vector3 Camera::ViewportToWorldPoint(Vector3 point) const {
    const Matrix4 fromScreen = glm::inverse(ProjectionMatrix());
    const Vector2 place = Vector2(point) * 2.0f - 1.0f;
    const Vector3 near = Project(fromScreen, {place, -1}), far = Project(fromScreen, {place, 1});
    // Depth runs evenly along this line in camera space: near 1, far 11 and z 6 give its middle.
    const Vector3 seen = near + (far - near) * ((point.z - near.z) / (far.z - near.z));
    return Vector3(glm::inverse(ViewMatrix()) * Vector4(seen, 1));
}

Vector3 Camera::WorldToScreenPoint(Vector3 world) const {
    const Vector3 point = WorldToViewportPoint(world);
    const Rectangle pixels = PixelRectangle();
    return {pixels.Min() + Vector2(point) * pixels.Size(), point.z};
}

Vector3 Camera::ScreenToWorldPoint(Vector3 point) const {
    const Rectangle pixels = PixelRectangle();
    return ViewportToWorldPoint({(Vector2(point) - pixels.Min()) / pixels.Size(), point.z});
}

Ray Camera::ViewportPointToRay(Vector2 point) const {
    // The ray starts on the near plane, so it also fits an orthographic camera, whose rays are
    // parallel.
    const Vector3 near = ViewportToWorldPoint({point, NearClip}), far = ViewportToWorldPoint({point, FarClip});
    return {near, glm::normalize(far - near)};
}

Ray Camera::ScreenPointToRay(Vector2 point) const {
    const Rectangle pixels = PixelRectangle();
    return ViewportPointToRay((point - pixels.Min()) / pixels.Size());
}

}  // namespace Engine
