/*
 * Draws the particles of its object's ParticleSystem into a UI batch. OnCreated finds that system
 * and switches off its own drawing, OnEnabled can fit the emitting shape to this widget's
 * rectangle, and Draw reads the current particles anew on each call. Draw works out place, tint,
 * size and turn for a particle, then emits either a picture, cut down to one sheet tile by TileOf,
 * or two plain triangles. Without a system, OnEnabled and Draw do nothing.
 */
#include "game/ui/widgets/UIParticleSystem.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Geometry.h"
#include "engine/scene/SceneObject.h"
#include "engine/text/Font.h"
#include "engine/ui/UiBatch.h"
#include "engine/ui/UiTransform.h"

namespace game {

namespace {

/// The part of a picture that contains one tile of a sheet.
Glyph TileOf(Glyph picture, const ParticleSheet& sheet, const Particle& particle) {
    if (!sheet.IsOn) return picture;
    const int columns = std::max(sheet.TilesX, 1), rows = std::max(sheet.TilesY, 1);
    // TileAt gets the share of life already spent: 0.5 left of 2 gives 0.75.
    const int tile = sheet.TileAt(1 - particle.RemainingLifetime / particle.StartLifetime);
    GlyphAtlas::Place& place = picture.Place;
    place.Width /= columns;
    place.Height /= rows;
    // Width and height must already be those of one tile here. With 4 columns, tile 6 lies in
    // column 2 of row 1, counted from 0.
    place.X += tile % columns * place.Width;
    place.Y += tile / columns * place.Height;
    return picture;
}

}  // namespace

void UIParticleSystem::OnCreated() {
    _particleSystem = Object().Get<ParticleSystem>();
    if (_particleSystem) _particleSystem->SetForcedOff(true);
}

void UIParticleSystem::OnEnabled() {
    if (!ScaleShapeByRectTransform || !_particleSystem) return;
    ParticleOrigin& origin = _particleSystem->Origin;
    // The rectangle is turned into the shape's own axes: 200 by 100 with a quarter turn about z
    // becomes 100 by 200. Turning can make sides negative, hence the absolute values. Later
    // resizing has no effect until the next enabling.
    Vector3 size = FromEuler(origin.Rotation) * Vector3{Rect().Size(), 0};
    origin.Scale = {std::abs(size.x), std::abs(size.y), std::abs(size.z)};
}

void UIParticleSystem::Draw(UiBatch& batch) const {
    if (!_particleSystem) return;
    std::vector<const Particle*> particles;
    for (const Particle& particle : _particleSystem->Particles()) particles.push_back(&particle);
    auto age = [](const Particle* particle) { return particle->StartLifetime - particle->RemainingLifetime; };
    if (SortMode != UIParticlesSortMode::None) {  // the first in the list is drawn first
        bool oldestFirst = SortMode == UIParticlesSortMode::OldestInFront;
        // A stable sort keeps particles of equal age in the system's order, so they don't swap
        // places between frames.
        std::stable_sort(particles.begin(), particles.end(), [&](const Particle* a, const Particle* b) {
            return oldestFirst ? age(a) > age(b) : age(a) < age(b);
        });
    }
    const SpriteDrawing* drawing = DrawingOf(ParticleImage);
    for (const Particle* particle : particles) {
        Vector3 place = particle->Position;
        // Local positions are used as they are; others go through the world into this widget's
        // space.
        if (_particleSystem->Space != ParticleSpace::Local) {
            place = GetTransform().ToLocal(_particleSystem->SpaceToWorld(place));
        }
        engine::Color tone{particle->Tone.R * Color.R, particle->Tone.G * Color.G, particle->Tone.B * Color.B,
                           particle->Tone.A * Color.A};
        Vector2 size{particle->Size};
        Quaternion turn = AngleAxis(particle->Angle, {0, 0, 1});
        if (RenderMode == UIParticleSystemRenderMode::StretchedBillboard) {
            // Size 10 with LengthScale 1, SpeedScale 0.5 and speed 4 becomes 10 * (1 + 2) = 30
            // long. The particle's own angle is then replaced by its direction of flight on the
            // screen plane.
            size.x *= LengthScale + Length(particle->Velocity) * SpeedScale;
            turn = FromToRotation({1, 0, 0}, {Vector2(particle->Velocity), 0});
        }
        // Scales before turning, so that stretching follows the particle's own x axis. Pivot is
        // thus measured in particle sizes.
        auto turned = [&](float x, float y) { return Vector2(turn * Vector3{x * size.x, y * size.y, 0}); };
        if (drawing != nullptr) {
            const ParticleSheet& sheet = _particleSystem->Sheet;
            const float tiles = sheet.IsOn ? static_cast<float>(sheet.TilesY) : 1;
            // The icon holds the whole sheet, so its height is multiplied by the rows: 20 units at
            // 2 pixels per unit with 4 rows ask for 160 pixels.
            const int pixels = std::clamp(static_cast<int>(size.y * batch.PixelsPerUnit() * tiles), 4, 512);
            batch.DrawGlyph(TileOf(DrawIcon(drawing->Path, pixels), sheet, *particle),
                            Vector2(place) + turned(Pivot.x, Pivot.y), turned(1, 0), turned(0, 1), tone);
            continue;
        }
        auto corner = [&](float x, float y) { return Vector2(place) + turned(x + Pivot.x, y + Pivot.y); };
        Vector2 low = corner(-0.5f, -0.5f), up = corner(-0.5f, 0.5f), high = corner(0.5f, 0.5f),
                right = corner(0.5f, -0.5f);
        batch.Triangle({low, up, high}, {tone, tone, tone});
        batch.Triangle({low, high, right}, {tone, tone, tone});
    }
}

DESCRIBE_DERIVED(UIParticleSystem, Graphic, ParticleImage, SortMode, RenderMode, SpeedScale, LengthScale, Pivot,
                 ScaleShapeByRectTransform)

}  // namespace game
