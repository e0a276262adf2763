#include "engine/base/Ref.h"
#include "engine/effects/SpriteRenderer.h"
#include "engine/render/Camera.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "game/ui/binding/ViewBase.h"
#include "game/ui/binding/ViewRegistration.h"
#include "game/ui/indicators/IndicatorsPopupViewModel.h"

namespace game {
namespace {

/// A picture that hangs in the world and always faces the camera.
class WorldSpriteView : public ComponentViewBase<WorldSpriteViewModel> {
protected:
    void Bindings(Binder& bind, WorldSpriteViewModel& model) override {
        bind(model.Position, {this, [this](const Vector3& position) { Picture().SetPosition(position); }});
        bind(model.Scale, {this, [this](const Vector2& scale) { Picture().SetLocalScale({scale.x, scale.y, 0}); }});
        bind(model.Sprite, {this, [this](const Sprite& sprite) { Renderer().Sprite = sprite; }});
        bind(model.IsHidden, {this, [this](bool isHidden) { Renderer().SetEnabled(!isHidden); }});
    }
    void OnDisabled() override {
        if (_picture) _picture->SetActive(false);
    }
    void OnEnabled() override {
        if (_picture) _picture->SetActive(true);
    }
    void OnDestroyed() override {
        if (_picture) _picture->Destroy();
        ComponentViewBase::OnDestroyed();
    }

private:
    /// Windows are placed on the screen, so the picture in the world is an object of its own.
    Transform& Picture() {
        if (!_picture) {
            _picture = SceneObject::Create("WorldSprite");
            _picture->KeepAcrossScenes();
            _picture->SetLayer(static_cast<int>(Layer::TransparentFX));
            _picture->Add<SpriteRenderer>()->FacesCamera = true;
        }
        return _picture->GetTransform();
    }
    SpriteRenderer& Renderer() { return *Picture().Object().Get<SpriteRenderer>(); }

    Ref<SceneObject> _picture;

    DESCRIBED(WorldSpriteView)
};
DESCRIBE(WorldSpriteView)
const ViewRegistration<WorldSpriteView> s_sprite{"WorldSpriteView"};

class WorldSpriteSetPopupView : public PopupViewBase<WorldSpriteSetPopupViewModel> {
protected:
    void Bindings(Binder& bind, WorldSpriteSetPopupViewModel& model) override {
        bind(model.WorldSprites, &GetTransform(), true);
    }

private:
    DESCRIBED(WorldSpriteSetPopupView)
};
DESCRIBE(WorldSpriteSetPopupView)
const ViewRegistration<WorldSpriteSetPopupView> s_view{"WorldSpriteSetPopupView"};

}  // namespace
}  // namespace game
