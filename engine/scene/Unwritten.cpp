// What the scene still owes. Each line goes when its real body comes.
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace engine {

Transform::~Transform() = default;
SceneObject& Transform::Object() const { Unwritten("Transform::Object"); }
Vector3 Transform::Position() const { Unwritten("Transform::Position"); }
void Transform::SetPosition(Vector3) { Unwritten("Transform::SetPosition"); }
Vector3 Transform::LocalPosition() const { Unwritten("Transform::LocalPosition"); }
void Transform::SetLocalPosition(Vector3) { Unwritten("Transform::SetLocalPosition"); }
Quaternion Transform::Rotation() const { Unwritten("Transform::Rotation"); }
void Transform::SetRotation(Quaternion) { Unwritten("Transform::SetRotation"); }
Quaternion Transform::LocalRotation() const { Unwritten("Transform::LocalRotation"); }
void Transform::SetLocalRotation(Quaternion) { Unwritten("Transform::SetLocalRotation"); }
Vector3 Transform::LocalScale() const { Unwritten("Transform::LocalScale"); }
void Transform::SetLocalScale(Vector3) { Unwritten("Transform::SetLocalScale"); }
Vector3 Transform::Forward() const { Unwritten("Transform::Forward"); }
void Transform::SetForward(Vector3) { Unwritten("Transform::SetForward"); }
Vector3 Transform::Right() const { Unwritten("Transform::Right"); }
Vector3 Transform::Up() const { Unwritten("Transform::Up"); }
Transform* Transform::Parent() const { Unwritten("Transform::Parent"); }
void Transform::SetParent(Transform*, bool) { Unwritten("Transform::SetParent"); }
int Transform::ChildCount() const { Unwritten("Transform::ChildCount"); }
Transform* Transform::Child(int) const { Unwritten("Transform::Child"); }
int Transform::SiblingIndex() const { Unwritten("Transform::SiblingIndex"); }
void Transform::SetSiblingIndex(int) { Unwritten("Transform::SetSiblingIndex"); }
Vector3 Transform::ToWorld(Vector3) const { Unwritten("Transform::ToWorld"); }
Vector3 Transform::ToLocal(Vector3) const { Unwritten("Transform::ToLocal"); }
Vector3 Transform::DirectionToWorld(Vector3) const { Unwritten("Transform::DirectionToWorld"); }
Vector3 Transform::DirectionToLocal(Vector3) const { Unwritten("Transform::DirectionToLocal"); }
void Transform::Watch(PlacementWatcher&) { Unwritten("Transform::Watch"); }
void Transform::Unwatch(PlacementWatcher&) { Unwritten("Transform::Unwatch"); }

Component::~Component() = default;
SceneObject& Component::Object() const { Unwritten("Component::Object"); }
Transform& Component::GetTransform() const { Unwritten("Component::GetTransform"); }
bool Component::IsEnabled() const { Unwritten("Component::IsEnabled"); }
void Component::SetEnabled(bool) { Unwritten("Component::SetEnabled"); }
Routine Component::StartRoutine(Routine) { Unwritten("Component::StartRoutine"); }
void Component::StopRoutines() { Unwritten("Component::StopRoutines"); }
void Component::Inject(IObjectResolver&) { Unwritten("Component::Inject"); }

SceneObject* SceneObject::Create(std::string, Transform*, bool) { Unwritten("SceneObject::Create"); }
SceneObject* SceneObject::CreateCanvas(std::string) { Unwritten("SceneObject::CreateCanvas"); }
SceneObject* SceneObject::Clone(const SceneObject&, Transform*, bool) { Unwritten("SceneObject::Clone"); }
const std::string& SceneObject::Name() const { Unwritten("SceneObject::Name"); }
void SceneObject::SetName(std::string) { Unwritten("SceneObject::SetName"); }
const std::string& SceneObject::Tag() const { Unwritten("SceneObject::Tag"); }
void SceneObject::SetTag(std::string) { Unwritten("SceneObject::SetTag"); }
int SceneObject::Layer() const { Unwritten("SceneObject::Layer"); }
void SceneObject::SetLayer(int) { Unwritten("SceneObject::SetLayer"); }
void SceneObject::KeepAcrossScenes() { Unwritten("SceneObject::KeepAcrossScenes"); }
bool SceneObject::IsActive() const { Unwritten("SceneObject::IsActive"); }
bool SceneObject::IsActiveInHierarchy() const { Unwritten("SceneObject::IsActiveInHierarchy"); }
void SceneObject::SetActive(bool) { Unwritten("SceneObject::SetActive"); }
Transform& SceneObject::GetTransform() { Unwritten("SceneObject::GetTransform"); }
UiTransform* SceneObject::GetUiTransform() { Unwritten("SceneObject::GetUiTransform"); }
std::span<Component* const> SceneObject::Components() const { Unwritten("SceneObject::Components"); }
void SceneObject::Destroy(float) { Unwritten("SceneObject::Destroy"); }

}  // namespace engine
