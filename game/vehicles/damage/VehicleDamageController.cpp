#include "game/vehicles/damage/VehicleDamageController.h"

#include <algorithm>
#include <cmath>
#include <unordered_map>
#include <utility>

#include "engine/base/Format.h"
#include "engine/base/Geometry.h"
#include "engine/base/Log.h"
#include "engine/base/Math.h"
#include "engine/loop/Clock.h"
#include "engine/loop/FrameLoop.h"
#include "engine/loop/Jobs.h"
#include "engine/loop/Waits.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Contact.h"
#include "engine/physics/MeshCollider.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/DebugDraw.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/ShapeRenderer.h"
#include "engine/scene/SceneObject.h"
#include "game/vehicles/VehicleView.h"
#include "game/vehicles/damage/DamageableObject.h"
#include "game/vehicles/damage/DetachableObject.h"
#include "game/vehicles/simulation/VehicleController.h"

namespace game {
namespace {

constexpr float ImpulseToSpeed = 0.001f;
constexpr float LightShare = 0.1f;             // of the vehicle's mass: lighter things dent it less
constexpr float LeastImpact = 0.02f;           // weaker ones leave no trace
constexpr float LongestEdge = 0.45f;           // m, so that dents have vertices to move
constexpr float DetachPause = 0.1f;            // s between parts flying off the rear
constexpr std::size_t VerticesAtOnce = 16384;  // few enough to dent at once, without waking another thread

/// A body as a mesh that can be dented, shared by all cars of a model.
struct FineMesh {
    std::shared_ptr<Mesh> Plain;  // as authored, without any car's own paint
    std::vector<int> Slots;       // the paint slot of each vertex
};

/// Splits long edges until none is left. An edge is always split at the same place, so that no gaps open.
void Refine(Mesh& mesh, std::vector<int>& slots) {
    for (int round = 0; round < 5; ++round) {
        std::unordered_map<std::uint64_t, std::uint32_t> middles;
        const auto middleOf = [&](std::uint32_t a, std::uint32_t b) -> std::uint32_t {
            if (Distance(mesh.Vertices[a], mesh.Vertices[b]) <= LongestEdge) return 0;
            const std::uint64_t key = std::uint64_t{std::min(a, b)} << 32 | std::max(a, b);
            const auto [at, isNew] = middles.try_emplace(key, static_cast<std::uint32_t>(mesh.Vertices.size()));
            if (isNew) {
                mesh.Vertices.push_back((mesh.Vertices[a] + mesh.Vertices[b]) * 0.5f);
                mesh.Normals.push_back(Normalized(mesh.Normals[a] + mesh.Normals[b]));
                mesh.Colors.push_back(Color(mesh.Colors[a]));
                mesh.Looks.push_back(Surface(mesh.Looks[a]));
                mesh.Amounts.push_back(float(mesh.Amounts[a]));
                slots.push_back(int(slots[a]));
            }
            return at->second;
        };
        std::vector<std::uint32_t> fine;
        for (std::size_t i = 0; i + 2 < mesh.Triangles.size(); i += 3) {
            std::uint32_t corner[3] = {mesh.Triangles[i], mesh.Triangles[i + 1], mesh.Triangles[i + 2]};
            std::uint32_t middle[3];
            for (int k = 0; k < 3; ++k) middle[k] = middleOf(corner[k], corner[(k + 1) % 3]);
            const int cuts = (middle[0] != 0) + (middle[1] != 0) + (middle[2] != 0);
            const auto add = [&fine](std::uint32_t a, std::uint32_t b, std::uint32_t c) {
                fine.insert(fine.end(), {a, b, c});
            };
            if (cuts == 0) {
                add(corner[0], corner[1], corner[2]);
                continue;
            }
            if (cuts == 3) {
                add(middle[0], middle[1], middle[2]);
                for (int k = 0; k < 3; ++k) add(corner[k], middle[k], middle[(k + 2) % 3]);
                continue;
            }
            // Rotated so that the first edge is split and, with two splits, the second one too.
            while (middle[0] == 0 || (cuts == 2 && middle[1] == 0)) {
                std::rotate(corner, corner + 1, corner + 3);
                std::rotate(middle, middle + 1, middle + 3);
            }
            if (cuts == 1) {
                add(corner[0], middle[0], corner[2]);
                add(middle[0], corner[1], corner[2]);
            } else {
                add(middle[0], corner[1], middle[1]);
                add(corner[0], middle[0], middle[1]);
                add(corner[0], middle[1], corner[2]);
            }
        }
        const bool isFine = fine.size() == mesh.Triangles.size();
        mesh.Triangles = std::move(fine);
        if (isFine) return;
    }
}

FineMesh MakeFine(const std::vector<Shape>& shapes) {
    FineMesh fine{std::make_shared<Mesh>(), {}};
    for (const Shape& shape : shapes) {
        const std::size_t count = Bake({&shape, 1})->Vertices.size();
        fine.Slots.insert(fine.Slots.end(), count, shape.Slot);
    }
    fine.Plain = Bake(shapes);
    Refine(*fine.Plain, fine.Slots);
    fine.Plain = fine.Plain->Copy();  // without the spare room left by growing
    return fine;
}

/// Splitting takes milliseconds, so it runs in the background when a model's first car appears, not at its first dent.
std::unordered_map<const ShapeModel*, Job<FineMesh>> s_fine;
const ResetHook s_forget{[] { s_fine.clear(); }};

const Job<FineMesh>& FineMeshOf(const ShapeModel& model) {
    Job<FineMesh>& fine = s_fine[&model];
    if (!fine) fine = Job([shapes = model.Shapes] { return MakeFine(shapes); });
    return fine;
}

template <class T> void FindAll(const SceneObject& object, std::vector<Ref<T>>& parts) {
    if (!parts.empty()) return;
    for (T* part : object.GetAllInChildren<T>()) parts.emplace_back(part);
}

}  // namespace

DESCRIBE(VehicleDamageController, DamageFactor, MaxCollisionMagnitude, MaxImpulseMagnitude, MaxDeformRadiusInMaxMag,
         DeformMultiplier, DamageDistanceCurve, MaxContactPoints, MaxDamageQueueCount, UseNoise, NoiseSize,
         EnableLogAndGizmo, CalculateNormals, MoveCarWhileRestoring, SmoothMeshRestore, SmoothRestoreCurve,
         SmoothRestoreSpeed, MeshFilters, ShapeViews, MeshColliders, DetachableObjects, DamageableObjects, MoveObjects)

void VehicleDamageController::EnableDeformation(bool deformationEnabled) {
    _deformationEnabled = deformationEnabled;
    SetEnabled(deformationEnabled);
    if (deformationEnabled && !_isInitialised) Initialize();
}

void VehicleDamageController::Initialize() {
    _rb = Object().Get<RigidBody>();
    _vehicleController = Object().Get<VehicleController>();
    _initialMass = _rb->Mass();
    FindAll(Object(), DetachableObjects);
    FindAll(Object(), DamageableObjects);
    FindAll(Object(), MoveObjects);
    for (const Ref<DetachableObject>& part : DetachableObjects) {
        if (part) part->Initialize();
    }
    std::size_t count = 0;
    for (const Ref<MeshRenderer>& renderer : MeshFilters) {
        if (!renderer) continue;
        const std::vector<Vector3>& vertices = renderer->OwnMesh().Vertices;
        _damageableMeshes.push_back({renderer, nullptr, nullptr, vertices, vertices});
        for (const Vector3 vertex : vertices) _localCenterPoint += vertex + renderer->GetTransform().LocalPosition();
        count += vertices.size();
    }
    for (const Ref<ShapeRenderer>& shapes : ShapeViews) {
        if (!shapes) continue;
        _damageableMeshes.push_back({nullptr, shapes, nullptr, {}, {}});
        if (shapes->Model != nullptr) FineMeshOf(*shapes->Model);
    }
    for (const Ref<MeshCollider>& collider : MeshColliders) {
        if (!collider) continue;
        const std::vector<Vector3>& points = collider->Points();
        _damageableMeshes.push_back({nullptr, nullptr, collider, points, points});
        for (const Vector3 point : points) _localCenterPoint += point + collider->GetTransform().LocalPosition();
        count += points.size();
    }
    if (count > 0) {
        _localCenterPoint /= static_cast<float>(count);
    } else if (_vehicleController != nullptr) {
        _localCenterPoint = _vehicleController->Bounds().Centre();
    }
    _isInitialised = true;
}

Vector3 VehicleDamageController::CenterPoint() const { return GetTransform().ToWorld(_localCenterPoint); }

void VehicleDamageController::OnDisabled() {
    if (std::exchange(_holdsBody, false) && _rb != nullptr) _rb->SetKinematic(false);
}

// ---- blows

void VehicleDamageController::OnCollision(const Contact& collision, bool fromStayCollision) {
    const SceneObject& other =
        collision.OtherBody != nullptr ? collision.OtherBody->Object() : collision.Other->Object();
    if (!_deformationEnabled || other.Tag() == IgnoreCollisionTag || collision.Points.empty() ||
        static_cast<int>(_damageQueue.size()) >= MaxDamageQueueCount || !_vehicleController->IsLocalVehicle()) {
        return;
    }
    const float impulse = Clamp(Length(collision.Impulse) * ImpulseToSpeed, 0.0f, MaxImpulseMagnitude);
    const float speed = Length(collision.RelativeVelocity);
    if (std::max(speed, fromStayCollision ? impulse : 0) * DamageFactor < 1) return;

    if (EnableLogAndGizmo) {
        Log::Info(speed > impulse || !fromStayCollision ? Format("relativeVelocity {0}", speed)
                                                        : Format("impuls {0}", impulse));
    }

    float massFactor = 1;
    if (collision.OtherBody != nullptr && !collision.OtherBody->IsKinematic()) {
        const float share = Clamp01(collision.OtherBody->Mass() / _rb->Mass());
        if (share <= LightShare) massFactor = std::sqrt(share);
    }
    const std::size_t count =
        std::min(collision.Points.size(), static_cast<std::size_t>(std::max(MaxContactPoints, 1)));
    const bool isPressed = fromStayCollision && speed < impulse;
    for (const ContactPoint& contact : collision.Points.first(count)) {
        DamageData damage{contact.Point, collision.RelativeVelocity, contact.Normal, massFactor,
                          1 / static_cast<float>(count)};
        if (isPressed) {
            damage.DamageForce = ClampLength(collision.Impulse * ImpulseToSpeed, MaxImpulseMagnitude);
            damage.SurfaceNormal = Normalized(collision.Impulse);
        }
        // A blow must always point into the car.
        if (fromStayCollision && Dot(damage.DamageForce, contact.Point - CenterPoint()) > 0) {
            damage.DamageForce = -damage.DamageForce;
            damage.SurfaceNormal = -damage.SurfaceNormal;
        }
        _damageQueue.push_back(damage);
        if (!EnableLogAndGizmo) continue;
        _currentGizmoIndex = (_currentGizmoIndex + 1) % _gizmosData.size();
        _gizmosData[_currentGizmoIndex] = {damage.DamagePoint, damage.SurfaceNormal, damage.DamageForce};
    }
    if (!fromStayCollision) CheckDamageQueue();
}

void VehicleDamageController::OnUpdate() {
    CheckDamageQueue();
    if (EnableLogAndGizmo && DebugDraw::IsOn()) DrawGizmos();
}

void VehicleDamageController::DrawGizmos() const {
    constexpr Color Point{1, 0, 0, 1}, Blow{1, 0.92f, 0.016f, 1}, Normal{0, 0, 1, 1};
    for (const GizmoData& blow : _gizmosData) {
        if (blow.Force == Vector3{0}) continue;
        DebugDraw::Sphere(blow.ContactPoint, 0.1f, Point);
        DebugDraw::Line(blow.ContactPoint, blow.ContactPoint + blow.Force, Blow);
        DebugDraw::Line(blow.ContactPoint, blow.ContactPoint + blow.Normal * 0.1f, Normal);
    }
}

void VehicleDamageController::CheckDamageQueue() {
    if (!_isInitialised) return;
    if (!_damageQueue.empty()) {
        const DamageData damage = _damageQueue.front();
        _damageQueue.pop_front();
        DoSetDamage(damage);
    }
    if (std::exchange(_needApplyDamageInThisFrame, false)) ApplyAllDamage();
}

void VehicleDamageController::DoSetDamage(const DamageData& damage) {
    const Vector3 blow = ClampLength(damage.DamageForce, MaxCollisionMagnitude);
    const Vector3 direction = Normalized(blow);
    const float surfaceDot = Clamp01(Dot(damage.SurfaceNormal, direction));
    const float impact = surfaceDot * (Dot(direction, Normalized(CenterPoint() - damage.DamagePoint)) + 1) * 0.3f;
    if (impact <= LeastImpact) return;
    const float amount = Length(blow) * DamageFactor * damage.MassFactor;
    const float radius = MaxDeformRadiusInMaxMag * amount / MaxCollisionMagnitude, squared = radius * radius;
    const float deformScale = DamageFactor * impact * 0.01f;
    if (squared <= 0) return;

    for (DamageMeshData& mesh : _damageableMeshes) {
        CalculateMeshDamage(mesh, damage.DamagePoint, radius, blow, deformScale);
    }
    const auto distanceTo = [&](const DamageableObject& part) {
        return SquaredLength(damage.DamagePoint - part.GetTransform().ToWorld(part.LocalCenterPoint()));
    };
    for (const Ref<DamageableObject>& part : DamageableObjects) {
        if (!part || part->IsDead()) continue;
        const float distance = distanceTo(*part);
        if (distance > squared) continue;
        part->TrySetMaxDamage(damage.DamageMultiplier * impact * amount *
                              DamageDistanceCurve.Evaluate(distance / squared));
    }
    for (const Ref<MoveableDO>& part : MoveObjects) {
        if (!part || part->IsDead()) continue;
        const float distance = distanceTo(*part);
        if (distance > squared) continue;
        part->MoveObject(part->GetTransform().DirectionToLocal(blow) * deformScale *
                         DamageDistanceCurve.Evaluate(distance / squared) * DeformMultiplier);
    }
    for (const Ref<DetachableObject>& part : DetachableObjects) {
        if (!part || part->IsDetached()) continue;
        const Vector3 place = part->GetTransform().ToLocal(damage.DamagePoint);
        for (const Vector3 point : part->DamageCheckPoints) {
            const float distance = SquaredLength(point - place);
            if (distance < squared) part->SetDamage(amount * impact * DamageDistanceCurve.Evaluate(distance / squared));
        }
    }
    _onDamageAction(damage);
    _needApplyDamageInThisFrame = true;
}

// ---- dents

bool VehicleDamageController::IsInReach(const DamageMeshData& mesh, Vector3 point, float reach) {
    const Renderer* shown = mesh.Renderer ? static_cast<const Renderer*>(mesh.Renderer.Get()) : mesh.Shapes.Get();
    if (shown == nullptr && !mesh.Collision) return false;
    const engine::Bounds box = mesh.Collision ? mesh.Collision->WorldBounds() : shown->WorldBounds();
    for (int axis = 0; axis < 3; ++axis) {
        if (point[axis] + reach < box.Min[axis] || point[axis] - reach > box.Max[axis]) return false;
    }
    return true;
}

void VehicleDamageController::CalculateMeshDamage(DamageMeshData& mesh, Vector3 point, float radius, Vector3 blow,
                                                  float deformScale) const {
    if (!IsInReach(mesh, point, radius / 2)) return;
    if (!mesh.Renderer && mesh.Shapes) BecomeMesh(mesh);
    const Transform& transform =
        mesh.Collision ? mesh.Collision->GetTransform() : static_cast<const Component&>(*mesh.Renderer).GetTransform();
    const Vector3 local = transform.ToLocal(point), push = transform.DirectionToLocal(blow) * deformScale;
    Jobs::ForEach(mesh.Verts.size(), VerticesAtOnce, [&](std::size_t begin, std::size_t end) {
        for (std::size_t i = begin; i < end; ++i) {
            Vector3& vertex = mesh.Verts[i];
            const float distance = SquaredLength(vertex - local);
            if (distance >= radius * radius) continue;
            const auto waves = static_cast<float>(NoiseSize);
            const float noise = UseNoise ? PerlinNoise(vertex.x * waves, vertex.y * waves) + 0.5f : 1;
            vertex += push * (DeformMultiplier * (1 - std::sqrt(distance) / radius) * noise);
        }
    });
    mesh.Damaged = true;
}

void VehicleDamageController::ShowInPlaceOf(Renderer& from, Renderer& to) const {
    if (auto* view = Object().GetInParents<VehicleView>(true)) {
        view->Replace(from, to);
    } else {
        from.SetForcedOff(true);
        to.SetForcedOff(false);
    }
}

void VehicleDamageController::BecomeMesh(DamageMeshData& mesh) const {
    ShapeRenderer& shapes = *mesh.Shapes;
    SceneObject* object = SceneObject::Create("Dented", &shapes.GetTransform());
    object->GetTransform().SetLocalPose(Vector3{0}, {1, 0, 0, 0});
    object->SetLayer(shapes.Object().Layer());
    mesh.Renderer = object->Add<MeshRenderer>();
    mesh.Renderer->Materials = shapes.Materials;
    const FineMesh& fine = FineMeshOf(*shapes.Model).Result();
    Mesh& own = mesh.Renderer->OwnMesh() = *fine.Plain;
    for (std::size_t i = 0; i < fine.Slots.size(); ++i) {
        const auto slot = static_cast<std::size_t>(fine.Slots[i]);
        if (slot > 0 && slot <= shapes.Colors.size()) own.Colors[i] = shapes.Colors[slot - 1];
    }
    mesh.InitialVerts = mesh.Verts = own.Vertices;
    mesh.Renderer->MeshChanged();
    ShowInPlaceOf(shapes, *mesh.Renderer);
}

void VehicleDamageController::Show(DamageMeshData& mesh) const {
    if (mesh.Collision) {
        mesh.Collision->SetMesh(mesh.Verts, std::vector(mesh.Collision->Triangles()));
        mesh.Damaged = false;
    }
    if (!mesh.Renderer) return;
    Mesh& shown = mesh.Renderer->OwnMesh();
    shown.Vertices = mesh.Verts;
    if (CalculateNormals) shown.RecalculateNormals();
    mesh.Renderer->MeshChanged();
    mesh.Damaged = false;
}

void VehicleDamageController::ApplyAllDamage() {
    for (DamageMeshData& mesh : _damageableMeshes) {
        if (mesh.Damaged) Show(mesh);
    }
    for (const Ref<DamageableObject>& part : DamageableObjects) {
        if (part) part->ApplyDamage();
    }
}

// ---- repair

void VehicleDamageController::RestoreCar() {
    if (!_isInitialised) return;
    StopRoutines();
    if (std::exchange(_holdsBody, false)) _rb->SetKinematic(false);
    if (SmoothMeshRestore && IsActiveAndEnabled()) {
        StartRoutine(SmoothRestore());
    } else {
        ImmediateRestore();
    }
    _onRestoreAction();
}

/// Bodies made of shapes are shown as shapes again.
void VehicleDamageController::RestoreMeshes() {
    for (DamageMeshData& mesh : _damageableMeshes) {
        if (mesh.Shapes && mesh.Renderer) {
            ShowInPlaceOf(*mesh.Renderer, *mesh.Shapes);
            mesh.Renderer->Object().Destroy();
            mesh = {.Shapes = mesh.Shapes};
        } else if (mesh.Renderer || mesh.Collision) {
            mesh.Verts = mesh.InitialVerts;
            Show(mesh);
        }
    }
}

void VehicleDamageController::ImmediateRestore() {
    if (MoveCarWhileRestoring) {
        _rb->SetPosition(_rb->Position() + Vector3{0, 1, 0});
        _rb->SetRotation(AngleAxis(ToEuler(_rb->Rotation()).y, {0, 1, 0}));
    }
    RestoreMeshes();
    for (const Ref<DetachableObject>& part : DetachableObjects) {
        if (part) part->RestoreObject();
    }
    for (const Ref<MoveableDO>& part : MoveObjects) {
        if (part) part->RestoreObject();
    }
    for (const Ref<DamageableObject>& part : DamageableObjects) {
        if (part) part->RestoreObject();
    }
    _rb->SetMass(_initialMass);
}

Routine VehicleDamageController::SmoothRestore() {
    _rb->SetMass(_initialMass);
    _rb->SetVelocity(Vector3{0});
    _rb->SetAngularVelocity(Vector3{0});
    if (MoveCarWhileRestoring) {
        _rb->SetKinematic(_holdsBody = true);
        co_await ChangeRigidbody();
    }
    for (std::size_t i = 0; i < DetachableObjects.size(); ++i) {
        if (DetachableObjects[i] && DetachableObjects[i]->IsDetached()) co_await Seconds{DetachPause};
        if (DetachableObjects[i]) DetachableObjects[i]->RestoreObject();
    }
    for (const Ref<MoveableDO>& part : MoveObjects) {
        if (part) part->RestoreObject();
    }
    std::vector<std::vector<Vector3>> dented;
    for (const DamageMeshData& mesh : _damageableMeshes) dented.push_back(mesh.Verts);
    for (float share = 0; share < 1;) {
        share += Clock::Delta() * SmoothRestoreSpeed;
        const float way = SmoothRestoreCurve.Evaluate(share);
        for (std::size_t i = 0; i < _damageableMeshes.size(); ++i) {
            DamageMeshData& mesh = _damageableMeshes[i];
            for (std::size_t k = 0; k < std::min(mesh.Verts.size(), dented[i].size()); ++k) {
                mesh.Verts[k] = dented[i][k] + (mesh.InitialVerts[k] - dented[i][k]) * way;
            }
            Show(mesh);
        }
        co_await NextFrame{};
    }
    RestoreMeshes();
    for (const Ref<DamageableObject>& part : DamageableObjects) {
        if (part) part->RestoreObject();
    }
    if (std::exchange(_holdsBody, false)) _rb->SetKinematic(false);
}

Routine VehicleDamageController::ChangeRigidbody() {
    const Vector3 start = _rb->Position();
    const Quaternion rotation = _rb->Rotation(), upright = AngleAxis(ToEuler(rotation).y, {0, 1, 0});
    for (float share = 0; share < 1;) {
        share += Clock::Delta() * SmoothRestoreSpeed * 2;
        _rb->MoveTo(Lerp(start, start + Vector3{0, 1, 0}, share));
        _rb->RotateTo(NormalizedLerp(rotation, upright, share));
        co_await AfterPhysicsStep{};
    }
}

void VehicleDamageController::CopySettings(const VehicleDamageController& other) {
    DamageFactor = other.DamageFactor;
    MaxCollisionMagnitude = other.MaxCollisionMagnitude;
    MaxImpulseMagnitude = other.MaxImpulseMagnitude;
    MaxDeformRadiusInMaxMag = other.MaxDeformRadiusInMaxMag;
    DeformMultiplier = other.DeformMultiplier;
    DamageDistanceCurve = other.DamageDistanceCurve;
    MaxContactPoints = other.MaxContactPoints;
    MaxDamageQueueCount = other.MaxDamageQueueCount;
    UseNoise = other.UseNoise;
    NoiseSize = other.NoiseSize;
    CalculateNormals = other.CalculateNormals;
    MoveCarWhileRestoring = other.MoveCarWhileRestoring;
    SmoothMeshRestore = other.SmoothMeshRestore;
    SmoothRestoreCurve = other.SmoothRestoreCurve;
    SmoothRestoreSpeed = other.SmoothRestoreSpeed;
}

}  // namespace game
