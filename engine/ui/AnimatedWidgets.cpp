// Properties of windows that clips can animate, besides scale, rotation and active.
#include "engine/animation/AnimatedProperty.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/UiTransform.h"

namespace engine {
namespace {

// Canvas units, relative to the anchors.
const AnimatedProperty place{"place", [](SceneObject& object, Vector3 values) {
                                 if (UiTransform* rect = object.GetUiTransform()) {
                                     rect->AnchoredPosition = {values.x, values.y};
                                 }
                             }};
const AnimatedProperty size{"size", [](SceneObject& object, Vector3 values) {
                                if (UiTransform* rect = object.GetUiTransform()) rect->SetSize({values.x, values.y});
                            }};
// Of the whole group if there is one, otherwise of this widget.
const AnimatedProperty alpha{"alpha", [](SceneObject& object, Vector3 values) {
                                 if (auto* group = object.Get<CanvasGroup>()) {
                                     group->Alpha = values.x;
                                 } else if (auto* graphic = object.Get<Graphic>()) {
                                     graphic->SetAlpha(values.x);
                                 }
                             }};
const AnimatedProperty color{"color", [](SceneObject& object, Vector3 values) {
                                 if (auto* graphic = object.Get<Graphic>()) {
                                     graphic->Color = {values.x, values.y, values.z, graphic->Color.A};
                                 }
                             }};
const AnimatedProperty amount{"amount", [](SceneObject& object, Vector3 values) {
                                  if (auto* image = object.Get<Image>()) image->SetAmount(values.x);
                              }};

}  // namespace
}  // namespace engine
