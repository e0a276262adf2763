#pragma once
#include <array>
#include <deque>
#include <memory>
#include <vector>

#include "engine/base/AnimationCurve.h"
#include "engine/base/Event.h"
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/loop/Routine.h"
#include "engine/scene/Component.h"

namespace engine {
class MeshCollider;
class MeshRenderer;
class Renderer;
class RigidBody;
class ShapeRenderer;
}  // namespace engine

namespace game {
using namespace engine;

class DamageableObject;
class DetachableObject;
class MoveableDO;
class VehicleController;

/// Dents a vehicle where it is hit and wears down its parts. A body made of shapes turns into a mesh at its first dent.
/// Does nothing unless deformation is switched on.
class VehicleDamageController : public Component {
public:
    /// One blow, in world space.
    struct DamageData {
        Vector3 DamagePoint{0};
        Vector3 DamageForce{0};    // m/s
        Vector3 SurfaceNormal{0};  // zero: unknown
        float MassFactor = 1;      // lower for light things
        float DamageMultiplier = 1;
    };

    static constexpr const char* IgnoreCollisionTag = "Ignore Collision";

    float DamageFactor = 1;
    float MaxCollisionMagnitude = 40, MaxImpulseMagnitude = 20;  // m/s; anything above counts as this
    float MaxDeformRadiusInMaxMag = 1.5f;                        // m, for the hardest blow
    float DeformMultiplier = 0.4f;
    AnimationCurve DamageDistanceCurve{{0, 1, 0, 0}, {1, 0, -3.0305f, -3.0305f, 0.0355f}};  // over the squared distance
    int MaxContactPoints = 3;
    int MaxDamageQueueCount = 200;
    bool UseNoise = true;
    int NoiseSize = 5;               // waves per metre
    bool EnableLogAndGizmo = false;  // for each blow that counts; also draws it if lines are on
    bool CalculateNormals = false;
    bool MoveCarWhileRestoring = false;  // also turns it upright
    bool SmoothMeshRestore = false;
    AnimationCurve SmoothRestoreCurve{{0, 0, -0.8f, -0.8f, 0, 0.8f}, {1, 1, -1.4f, -1.4f, 0.7f, -0.1f}};
    float SmoothRestoreSpeed = 2;                          // 1/s
    std::vector<Ref<MeshRenderer>> MeshFilters;            // the parts that can be dented …
    std::vector<Ref<ShapeRenderer>> ShapeViews;            // … including those made of shapes
    std::vector<Ref<MeshCollider>> MeshColliders;          // colliders to dent as well
    std::vector<Ref<DetachableObject>> DetachableObjects;  // if these three are empty, all below it
    std::vector<Ref<DamageableObject>> DamageableObjects;
    std::vector<Ref<MoveableDO>> MoveObjects;

    Event<const DamageData&>& OnDamageAction() { return _onDamageAction; }
    Event<>& OnRestoreAction() { return _onRestoreAction; }
    bool IsInitialised() const { return _isInitialised; }
    bool DeformationEnabled() const { return _deformationEnabled; }
    Vector3 CenterPoint() const;

    void EnableDeformation(bool deformationEnabled);
    void OnCollision(const Contact& collision, bool fromStayCollision);
    void RestoreCar();
    void CopySettings(const VehicleDamageController& otherController);

protected:
    void OnContactStarted(const Contact& collision) override { OnCollision(collision, false); }
    void OnUpdate() override;
    void OnDisabled() override;

private:
    struct DamageMeshData {
        Ref<MeshRenderer> Renderer;   // nullptr: shapes that were never dented
        Ref<ShapeRenderer> Shapes;    // the original shapes; nullptr: it was always a mesh
        Ref<MeshCollider> Collision;  // nullptr: it has no collider
        std::vector<Vector3> InitialVerts, Verts;
        bool Damaged = false;  // since it was last shown
    };
    /// A blow as received.
    struct GizmoData {
        Vector3 ContactPoint{0}, Normal{0}, Force{0};
    };
    void Initialize();
    void CheckDamageQueue();
    void DoSetDamage(const DamageData& damage);
    void CalculateMeshDamage(DamageMeshData& mesh, Vector3 point, float radius, Vector3 blow, float deformScale) const;
    static bool IsInReach(const DamageMeshData& mesh, Vector3 point, float reach);
    void DrawGizmos() const;
    void BecomeMesh(DamageMeshData& mesh) const;
    void ShowInPlaceOf(Renderer& from, Renderer& to) const;
    void ApplyAllDamage();
    void Show(DamageMeshData& mesh) const;
    void ImmediateRestore();
    Routine SmoothRestore();
    Routine ChangeRigidbody();
    void RestoreMeshes();

    std::deque<DamageData> _damageQueue;
    std::vector<DamageMeshData> _damageableMeshes;
    RigidBody* _rb = nullptr;
    VehicleController* _vehicleController = nullptr;
    Vector3 _localCenterPoint{0};
    float _initialMass = 0;
    bool _needApplyDamageInThisFrame = false;
    bool _isInitialised = false;
    bool _deformationEnabled = false;
    bool _holdsBody = false;                  // during a smooth repair
    std::array<GizmoData, 20> _gizmosData{};  // the latest ones, in a ring
    std::size_t _currentGizmoIndex = 0;
    Event<const DamageData&> _onDamageAction;
    Event<> _onRestoreAction;

    DESCRIBED(VehicleDamageController)
};

}  // namespace game
