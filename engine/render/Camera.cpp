#include "engine/render/Camera.h"

#include <algorithm>
#include <cstring>
#include <glm/ext/matrix_clip_space.hpp>
#include <glm/ext/matrix_transform.hpp>
#include <glm/mat4x4.hpp>
#include <glm/trigonometric.hpp>

#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"

namespace engine {
namespace {

int s_width = 1280, s_height = 720;

std::vector<Camera*>& List() {
    static auto& cameras = *new std::vector<Camera*>;
    return cameras;
}

glm::mat4 ToGlm(const Camera::Matrix& matrix) {
    glm::mat4 result;
    std::memcpy(&result, matrix.data(), sizeof(result));
    return result;
}
Camera::Matrix FromGlm(const glm::mat4& matrix) {
    Camera::Matrix result;
    std::memcpy(result.data(), &matrix, sizeof(matrix));
    return result;
}

}  // namespace

DESCRIBE(Camera, FieldOfView, Near, Far, CullingMask, Clear, Background, Order, IsOffScreen, Hour, ViewMin, ViewSize)

int Screen::Width() { return s_width; }
int Screen::Height() { return s_height; }
void Screen::SetSize(int width, int height) {
    s_width = std::max(width, 1);
    s_height = std::max(height, 1);
}

void Camera::OnEnabled() { List().push_back(this); }
void Camera::OnDisabled() { std::erase(List(), this); }

std::span<Camera* const> Camera::All() {
    const auto isBefore = [](const Camera* a, const Camera* b) { return a->Order < b->Order; };
    if (!std::is_sorted(List().begin(), List().end(), isBefore)) {
        std::stable_sort(List().begin(), List().end(), isBefore);
    }
    return List();
}
Camera* Camera::Main() {
    for (Camera* camera : List()) {
        if (!camera->IsOffScreen && camera->Object().Tag() == "MainCamera") return camera;
    }
    return nullptr;
}

Camera* Camera::OffScreen() {
    Camera* last = nullptr;
    for (Camera* camera : List()) {
        if (camera->IsOffScreen) last = camera;
    }
    return last;
}

int Camera::PictureWidth() const { return IsOffScreen ? _width : s_width; }
int Camera::PictureHeight() const { return IsOffScreen ? _height : s_height; }
void Camera::SetPictureSize(int width, int height) {
    _width = std::clamp(width, 1, 2048);
    _height = std::clamp(height, 1, 2048);
}

float Camera::Aspect() const {
    return static_cast<float>(PictureWidth()) * ViewSize.x /
           (static_cast<float>(PictureHeight()) * std::max(ViewSize.y, 1e-3f));
}
Camera::Matrix Camera::View() const {
    const Transform& at = GetTransform();
    Vector3 eye = at.Position();
    return FromGlm(glm::lookAtLH(eye, eye + at.Forward(), at.Up()));
}
Camera::Matrix Camera::Projection() const {
    return FromGlm(glm::perspectiveLH_NO(glm::radians(FieldOfView), Aspect(), Near, Far));
}
Camera::Matrix Camera::ViewProjection() const { return FromGlm(ToGlm(Projection()) * ToGlm(View())); }

Vector3 Camera::WorldToView(Vector3 point) const {
    glm::vec4 clip = ToGlm(ViewProjection()) * glm::vec4(point, 1);
    float w = std::abs(clip.w) < 1e-6f ? 1e-6f : clip.w;
    // Behind the camera the picture is rotated by 180 degrees; the sign of z shows that.
    return {clip.x / w * 0.5f + 0.5f, clip.y / w * 0.5f + 0.5f, clip.w};
}
Vector3 Camera::WorldToScreen(Vector3 point) const {
    Vector3 view = WorldToView(point);
    return {(ViewMin.x + view.x * ViewSize.x) * static_cast<float>(PictureWidth()),
            (ViewMin.y + view.y * ViewSize.y) * static_cast<float>(PictureHeight()), view.z};
}
Vector3 Camera::ScreenToWorld(Vector3 point) const {
    float x = (point.x / static_cast<float>(PictureWidth()) - ViewMin.x) / ViewSize.x * 2 - 1;
    float y = (point.y / static_cast<float>(PictureHeight()) - ViewMin.y) / ViewSize.y * 2 - 1;
    float height = std::tan(glm::radians(FieldOfView) / 2) * point.z;
    return GetTransform().ToWorld(Vector3{x * height * Aspect(), y * height, point.z} / GetTransform().WorldScale());
}

}  // namespace engine
