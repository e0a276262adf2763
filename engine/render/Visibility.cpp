#include "engine/render/Visibility.h"

#include <algorithm>
#include <glm/geometric.hpp>
#include <utility>

#include "engine/base/Recycled.h"
#include "engine/loop/Clock.h"
#include "engine/loop/FrameLoop.h"
#include "engine/render/Camera.h"
#include "engine/render/LodGroup.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"

namespace engine {

Frustum::Frustum(const float* m) {
    auto row = [m](int i) { return std::array<float, 4>{m[i], m[4 + i], m[8 + i], m[12 + i]}; };
    auto last = row(3);
    for (int i = 0; i < 6; ++i) {
        auto side = row(i / 2);
        float sign = i % 2 == 0 ? 1.0f : -1.0f;
        Vector3 normal{last[0] + sign * side[0], last[1] + sign * side[1], last[2] + sign * side[2]};
        float length = std::max(glm::length(normal), 1e-9f);
        Planes[static_cast<std::size_t>(i)] = {normal / length, (last[3] + sign * side[3]) / length};
    }
}

int Frustum::Test(const Bounds& bounds) const {
    Vector3 centre = bounds.Centre(), half = bounds.Size() * 0.5f;
    int result = 2;
    for (const Plane& plane : Planes) {
        float distance = glm::dot(plane.Normal, centre) + plane.Distance;
        float reach = glm::dot(glm::abs(plane.Normal), half);
        if (distance < -reach) return 0;
        if (distance < reach) result = 1;
    }
    return result;
}

bool Frustum::ShutsOut(Vector3 centre, Vector3 half, std::size_t& plane) const {
    const auto isBehind = [&](const Plane& wall) {
        return glm::dot(wall.Normal, centre) + wall.Distance < -glm::dot(glm::abs(wall.Normal), half);
    };
    if (isBehind(Planes[plane])) return true;
    for (std::size_t i = 0; i < Planes.size(); ++i) {
        if (!isBehind(Planes[i])) continue;
        plane = i;
        return true;
    }
    return false;
}

bool Frustum::Contains(Vector3 centre, float radius) const {
    for (const Plane& plane : Planes) {
        if (glm::dot(plane.Normal, centre) + plane.Distance < -radius) return false;
    }
    return true;
}

namespace {

/// A renderer's data for Update, packed together: it checks thousands in each frame, and few are visible.
struct Place {
    Vector3 Centre{0}, Half{0};  // of its bounds
    std::size_t Wall = 0;        // the plane of the view that excluded it last
    std::uint32_t Layer = 0;     // one bit
};
/// All that Update needs to pass over most of them.
struct State {
    bool IsNew : 1 = true;     // never checked
    bool HasMoved : 1 = true;  // since its bounds were updated
    bool IsAhead : 1 = false;  // in the picture, if enabled
    bool IsSeen : 1 = false;
};
struct Lists {
    std::vector<Renderer*> All;
    std::vector<Place> Places;
    std::vector<State> States;
    bool HasGaps = false;
};
Lists& Known() {
    static auto& lists = *new Lists;  // renderers may still be removed while the program exits
    return lists;
}

void CloseGaps(Lists& lists, void (*number)(Renderer&, int)) {
    if (!std::exchange(lists.HasGaps, false)) return;
    auto count = static_cast<std::size_t>(std::ranges::find(lists.All, nullptr) - lists.All.begin());
    for (std::size_t i = count; i < lists.All.size(); ++i) {
        if (lists.All[i] == nullptr) continue;
        lists.All[count] = lists.All[i];
        lists.Places[count] = lists.Places[i];
        lists.States[count] = lists.States[i];
        number(*lists.All[count], static_cast<int>(count));
        ++count;
    }
    lists.All.resize(count);
    lists.Places.resize(count);
    lists.States.resize(count);
}

}  // namespace

std::span<Renderer* const> Visibility::All() { return Known().All; }

void Visibility::Enter(Renderer& renderer) {
    renderer._place = static_cast<int>(Known().All.size());
    Known().All.push_back(&renderer);
    Known().Places.emplace_back();
    Known().States.emplace_back();
}

void Visibility::Leave(Renderer& renderer) {
    if (renderer._place < 0) return;
    Known().All[static_cast<std::size_t>(std::exchange(renderer._place, -1))] = nullptr;
    Known().HasGaps = true;
    if (std::exchange(renderer._isVisible, false)) renderer._onBecameInvisible();
}

void Visibility::Moved(const Renderer& renderer) {
    if (renderer._place >= 0) Known().States[static_cast<std::size_t>(renderer._place)].HasMoved = true;
}

void Visibility::Update() {
    LodGroup::ChooseAll();
    Lists& lists = Known();
    CloseGaps(lists, [](Renderer& renderer, int place) { renderer._place = place; });
    ShortList<std::pair<Frustum, std::uint32_t>> views;
    for (const Camera* camera : Camera::All()) {
        auto matrix = camera->ViewProjection();
        views.emplace_back(Frustum(matrix.data()), camera->CullingMask);
    }
    // Renderers out of sight are only checked every third frame, unless the camera turns.
    static Vector3 s_ahead{0};
    const Camera* main = Camera::Main();
    const Vector3 ahead = main != nullptr ? main->GetTransform().Forward() : Vector3{0};
    constexpr float Still = 0.99997f;  // the cosine of half a degree
    const bool isTurning = glm::dot(std::exchange(s_ahead, ahead), ahead) < Still;
    int turn = static_cast<int>(Clock::Frame() % 3);
    for (std::size_t i = 0; i < lists.All.size(); ++i) {
        const bool isItsTurn = turn == 0;
        constexpr std::size_t Later = 6;  // by then, memory has answered; a multiple of 3, so it has the same turn
        if (i + Later < lists.All.size() && lists.All[i + Later] != nullptr) {
            const State& next = lists.States[i + Later];
            if (next.IsAhead || (next.HasMoved && isItsTurn)) __builtin_prefetch(&lists.All[i + Later]->_isUnmeasured);
        }
        turn = turn == 2 ? 0 : turn + 1;
        State& state = lists.States[i];
        if ((state.HasMoved || !isTurning) && !state.IsAhead && !state.IsNew && !isItsTurn) continue;
        if (lists.All[i] == nullptr) continue;
        Place& place = lists.Places[i];
        if (state.HasMoved) {
            state.HasMoved = state.IsNew = false;
            const Bounds room = lists.All[i]->RoughBounds();
            place.Centre = room.Centre();
            place.Half = room.Size() * 0.5f;
            place.Layer = 1u << lists.All[i]->Object().Layer();
        }
        state.IsAhead = std::any_of(views.begin(), views.end(), [&place](const auto& view) {
            return (view.second & place.Layer) != 0 && !view.first.ShutsOut(place.Centre, place.Half, place.Wall);
        });
        if (!state.IsAhead && !state.IsSeen) continue;
        Renderer& renderer = *lists.All[i];
        const bool isSeen = state.IsAhead && renderer.IsShown();
        if (state.IsSeen == isSeen) continue;
        renderer._isVisible = state.IsSeen = isSeen;
        if (isSeen) {
            renderer._onBecameVisible();
        } else {
            renderer._onBecameInvisible();
        }
    }
}

namespace {
const FrameHook s_update{FramePhase::BeforeDrawing, &Visibility::Update};
}

}  // namespace engine
