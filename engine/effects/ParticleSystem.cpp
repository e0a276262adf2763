#include "engine/effects/ParticleSystem.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/gtc/quaternion.hpp>

#include "engine/base/Random.h"
#include "engine/loop/Clock.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/ShapeRenderer.h"
#include "engine/scene/SceneObject.h"

namespace engine {

DESCRIBE(ParticleOrigin, Kind, Radius, Angle, Rotation, Scale, Skin)
DESCRIBE(ParticleBurst, Time, Count)
DESCRIBE(ParticleSheet, IsOn, TilesX, TilesY, FrameOverTime, Cycles, IsOneRow, Row)
DESCRIBE(ParticleSystem, Materials, Paint, Duration, Loops, PlaysByItself, IgnoresTimeScale, RestsUnseen, MaxCount,
         Space, CustomSpace, StartLifetime, StartSpeed, StartSize, HasSizePerAxis, StartSizeMin, StartSizeMax,
         StartRotation, StartColor, OtherStartColor, EmissionRate, Bursts, Origin, Gravity, Drag, Wind, Spin, Orbit,
         SizeOverLife, ColorOverLife, Shape, LengthBySpeed, Sheet)

namespace {

/// A place on a renderer's surface, in the world, and the outward direction there.
bool PlaceOn(const Renderer& renderer, Vector3& place, Vector3& out) {
    if (const ShapeRenderer* shapes = renderer.AsShapes()) {
        const auto& all = shapes->Instances();
        if (all.empty()) return false;
        const ShapeInstance& shape = all[static_cast<std::size_t>(Random::Range(0, static_cast<int>(all.size())))];
        const Vector3 inside = Random::OnUnitSphere();
        const Vector3 on = inside / std::max({std::abs(inside.x), std::abs(inside.y), std::abs(inside.z), 0.01f});
        const Quaternion turn = shape.Rotation();
        place = Vector3{shape.Position[0], shape.Position[1], shape.Position[2]} +
                turn * (on * Vector3{shape.Size[0], shape.Size[1], shape.Size[2]} * 0.5f);
        out = turn * inside;
        return true;
    }
    if (const MeshRenderer* mesh = renderer.AsMesh(); mesh != nullptr && mesh->SharedMesh() != nullptr) {
        const Mesh& skin = *mesh->SharedMesh();
        if (skin.Vertices.empty()) return false;
        const auto at = static_cast<std::size_t>(Random::Range(0, static_cast<int>(skin.Vertices.size())));
        place = renderer.GetTransform().ToWorld(skin.Vertices[at]);
        out = renderer.GetTransform().DirectionToWorld(at < skin.Normals.size() ? skin.Normals[at] : Vector3{0, 1, 0});
        return true;
    }
    return false;
}

}  // namespace

void ParticleSystem::OnEnabled() {
    EffectRenderer::OnEnabled();
    _particles.clear();
    if (PlaysByItself) Play(false);
}
void ParticleSystem::OnDisabled() {
    EffectRenderer::OnDisabled();
    _particles.clear();
    _isPlaying = false;
}

int ParticleSheet::TileAt(float share) const {
    const int width = std::max(TilesX, 1), count = width * std::max(TilesY, 1);
    float progress = FrameOverTime.Evaluate(share) * Cycles;
    progress -= std::floor(progress);
    const float tile = progress * static_cast<float>(IsOneRow ? width : count);
    return (static_cast<int>(tile) + (IsOneRow ? std::max(Row, 0) * width : 0)) % count;
}

void ParticleSystem::Play(bool withChildren) {
    _isPlaying = true;
    _time = _owed = 0;
    if (!withChildren) return;
    for (auto* system : Object().GetAllInChildren<ParticleSystem>()) {
        if (system != this) system->Play(false);
    }
}
void ParticleSystem::Stop(bool withChildren) {
    _isPlaying = false;
    if (!withChildren) return;
    for (auto* system : Object().GetAllInChildren<ParticleSystem>()) system->_isPlaying = false;
}
void ParticleSystem::Clear(bool withChildren) {
    _particles.clear();
    if (!withChildren) return;
    for (auto* system : Object().GetAllInChildren<ParticleSystem>()) system->_particles.clear();
}

const Transform* ParticleSystem::SpaceTransform() const {
    if (Space == ParticleSpace::World) return nullptr;
    return Space == ParticleSpace::Custom && CustomSpace ? CustomSpace.Get() : &GetTransform();
}
Vector3 ParticleSystem::SpaceToWorld(Vector3 place) const {
    const Transform* space = SpaceTransform();
    return space == nullptr ? place : space->ToWorld(place);
}
Vector3 ParticleSystem::WorldToSpace(Vector3 place) const {
    const Transform* space = SpaceTransform();
    return space == nullptr ? place : space->ToLocal(place);
}

void ParticleSystem::Begin(Vector3& place, Vector3& direction) const {
    const Quaternion turn = FromEuler(Origin.Rotation);
    switch (Origin.Kind) {
        case ParticleSource::Point:
            place = Vector3{0};
            direction = Random::OnUnitSphere();
            break;
        case ParticleSource::Ball:
        case ParticleSource::Skin:
            place = Random::InsideUnitSphere();
            direction = glm::length(place) > 1e-4f ? glm::normalize(place) : Vector3{0, 1, 0};
            place *= Origin.Radius;
            break;
        case ParticleSource::Cone: {
            const Vector2 spot = Random::InsideUnitCircle();
            const float tip = std::tan(glm::radians(std::clamp(Origin.Angle, 0.0f, 89.0f)));
            place = {spot.x * Origin.Radius, spot.y * Origin.Radius, 0};
            direction = glm::normalize(Vector3{spot.x * tip, spot.y * tip, 1});
            break;
        }
        case ParticleSource::Disc: {
            const Vector2 spot = Random::InsideUnitCircle();
            const Vector3 flat{spot.x, spot.y, 0};
            place = flat * Origin.Radius;
            direction = glm::length(flat) > 1e-4f ? glm::normalize(flat) : Vector3{1, 0, 0};
            break;
        }
        case ParticleSource::Box:
            place = {Random::Range(-0.5f, 0.5f), Random::Range(-0.5f, 0.5f), Random::Range(-0.5f, 0.5f)};
            direction = {0, 0, 1};
            break;
    }
    place = turn * (place * Origin.Scale);
    direction = turn * direction;
}

Particle ParticleSystem::Make(const ParticleStart& start) const {
    Particle particle;
    Vector3 place{0}, direction{0};
    Begin(place, direction);
    const Transform& own = GetTransform();
    Vector3 world = own.ToWorld(place), way = own.Rotation() * direction;
    if (Origin.Kind == ParticleSource::Skin && Origin.Skin) PlaceOn(*Origin.Skin, world, way);
    const Transform* space = SpaceTransform();
    const bool isOwnSpace = space == &own;
    // Particles flying free in the world are scaled with their emitter; those drawn in its space scale by themselves.
    const float scale = isOwnSpace ? 1 : (own.WorldScale().x + own.WorldScale().y + own.WorldScale().z) / 3;

    particle.Position = start.Position.value_or(WorldToSpace(world));
    particle.Velocity = start.Velocity.value_or((space == nullptr ? way : glm::inverse(space->Rotation()) * way) *
                                                (Random::In(StartSpeed) * scale));
    if (HasSizePerAxis) {
        particle.StartSize = glm::mix(StartSizeMin, StartSizeMax, Random::Value()) * scale;
    } else {
        particle.StartSize = Vector3{Random::In(StartSize) * scale};
    }
    if (start.Size) particle.StartSize = Vector3{*start.Size};
    particle.StartLifetime = std::max(start.Lifetime.value_or(Random::In(StartLifetime)), 1e-3f);
    particle.RemainingLifetime = particle.StartLifetime;
    particle.StartColor = start.StartColor.value_or(Lerp(StartColor, OtherStartColor, Random::Value()));
    particle.Angle = start.Rotation.value_or(Random::In(StartRotation));
    particle.Axis = start.Axis.value_or(Vector3{0, 0, 1});
    particle.Spin = Random::In(Spin);
    particle.Seed = static_cast<std::uint8_t>(Random::Range(0, 256));
    Age(particle, 0);
    return particle;
}

void ParticleSystem::Emit(int count) {
    for (int i = 0; i < count; ++i) Emit(ParticleStart{});
}
void ParticleSystem::Emit(const ParticleStart& start) {
    if (!IsActiveAndEnabled() || static_cast<int>(_particles.size()) >= MaxCount) return;
    _particles.push_back(Make(start));
}

void ParticleSystem::EmitFor(float seconds) {
    const float from = _time, to = _time + seconds;
    _time = to;
    for (const ParticleBurst& burst : Bursts) {
        if (burst.Time >= from && burst.Time < to) Emit(static_cast<int>(std::lround(Random::In(burst.Count))));
    }
    _owed += EmissionRate * std::max(std::min(to, Duration) - from, 0.0f);
    const auto whole = static_cast<int>(_owed);
    _owed -= static_cast<float>(whole);
    Emit(whole);
    if (_time < Duration) return;
    const float beyond = _time - Duration;
    _time = 0;
    _isPlaying = Loops && Duration > 0;
    if (_isPlaying && beyond > 0 && beyond < Duration) EmitFor(beyond);
}

void ParticleSystem::Age(Particle& particle, float seconds) const {
    particle.RemainingLifetime -= seconds;
    const float age = 1 - particle.RemainingLifetime / particle.StartLifetime;
    if (Gravity != 0) {
        Vector3 down{0, -Gravity * seconds, 0};
        if (const Transform* space = SpaceTransform()) down = glm::inverse(space->Rotation()) * down;
        particle.Velocity += down;
    }
    if (Drag > 0) particle.Velocity *= std::exp(-Drag * seconds);
    particle.Position += (particle.Velocity + Wind) * seconds;
    if (Orbit != 0) {
        const Quaternion turn = glm::angleAxis(glm::radians(Orbit * seconds), Vector3{0, 1, 0});
        particle.Position = turn * particle.Position;
        particle.Velocity = turn * particle.Velocity;
    }
    particle.Angle += particle.Spin * seconds;
    particle.Size = particle.StartSize * (SizeOverLife.Items.empty() ? 1 : SizeOverLife.Evaluate(age));
    particle.Tone = particle.StartColor;
    if (!ColorOverLife.ColorKeys.empty() || !ColorOverLife.AlphaKeys.empty()) {
        const Color now = ColorOverLife.Evaluate(age);
        particle.Tone = {particle.Tone.R * now.R, particle.Tone.G * now.G, particle.Tone.B * now.B,
                         particle.Tone.A * now.A};
    }
}

Vector3 ParticleSystem::WayOf(const Particle& particle) const {
    return particle.Velocity + Wind + glm::cross(Vector3{0, glm::radians(Orbit), 0}, particle.Position);
}

void ParticleSystem::Step() {
    const float seconds = IgnoresTimeScale ? Clock::RealDelta() : Clock::Delta();
    if (seconds <= 0) return;
    // A fountain out of sight pauses. Not one whose particles are emitted by hand: it would never come into view, as
    // its box is where they were last emitted.
    if (RestsUnseen && _isPlaying && Loops && !IsVisible() && !IsForcedOff() && !_particles.empty()) return;
    for (Particle& particle : _particles) Age(particle, seconds);
    std::erase_if(_particles, [](const Particle& particle) { return particle.RemainingLifetime <= 0; });
    if (_isPlaying) EmitFor(seconds);
    Remeasure();
}

Bounds ParticleSystem::MeasureBounds() const {
    const Vector3 own = GetTransform().Position();
    Bounds bounds{own - Vector3{0.5f}, own + Vector3{0.5f}};
    for (const Particle& particle : _particles) {
        const Vector3 place = SpaceToWorld(particle.Position);
        const float reach = std::max({particle.Size.x, particle.Size.y, particle.Size.z}) +
                            (Shape == ParticleShape::Stretched ? glm::length(particle.Velocity) * LengthBySpeed : 0);
        bounds.Min = glm::min(bounds.Min, place - reach);
        bounds.Max = glm::max(bounds.Max, place + reach);
    }
    return bounds;
}

void ParticleSystem::Draw(EffectBatch& batch) const {
    const Transform* space = SpaceTransform();
    const Vector3 spaceScale = space == nullptr ? Vector3{1} : space->WorldScale();
    const float scale = (spaceScale.x + spaceScale.y + spaceScale.z) / 3;
    for (const Particle& particle : _particles) {
        const Vector3 place = SpaceToWorld(particle.Position);
        const Vector3 half = particle.Size * (0.5f * scale);
        Vector3 right = batch.Right, up = batch.Up;
        if (Shape == ParticleShape::Stretched) {
            const Vector3 velocity = WayOf(particle);
            const Vector3 way = space == nullptr ? velocity : space->Rotation() * (velocity * spaceScale);
            const float speed = glm::length(way);
            const Vector3 along = speed > 1e-4f ? way / speed : batch.Right;
            Vector3 across = glm::cross(place - batch.Eye, along);
            across = glm::length(across) > 1e-4f ? glm::normalize(across) : batch.Up;
            batch.Add(Paint, place, along * (half.x + speed * LengthBySpeed * 0.5f), across * half.y, particle.Tone,
                      particle.Seed);
            continue;
        }
        if (Shape == ParticleShape::Lying) {
            right = {1, 0, 0};
            up = {0, 0, 1};
        } else if (Shape == ParticleShape::Turned) {
            const Quaternion base = space == nullptr ? Quaternion{1, 0, 0, 0} : space->Rotation();
            const Quaternion turn = glm::angleAxis(glm::radians(particle.Angle), glm::normalize(particle.Axis));
            batch.Add(Paint, place, base * (turn * Vector3{half.x, 0, 0}), base * (turn * Vector3{0, half.y, 0}),
                      particle.Tone, particle.Seed);
            continue;
        }
        // A shard flying close past the eye would hide the whole picture.
        constexpr float Largest = 0.1f;  // half its size, relative to its distance
        const float longest = std::max(half.x, half.y), allowed = Largest * glm::distance(place, batch.Eye);
        const float share = Paint.Look == EffectLook::Plain && longest > allowed ? allowed / longest : 1;
        const float angle = glm::radians(particle.Angle), cosine = std::cos(angle) * share,
                    sine = std::sin(angle) * share;
        batch.Add(Paint, place, (right * cosine + up * sine) * half.x, (up * cosine - right * sine) * half.y,
                  particle.Tone, particle.Seed);
    }
}

}  // namespace engine
