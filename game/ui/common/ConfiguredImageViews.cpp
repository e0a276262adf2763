/*
 * Puts a sprite from the build's configuration on an image whenever the component is enabled. The
 * base class keeps the image and the config service and decides when to set the sprite; a derived
 * class only chooses which one, through GetSprite.
 */
#include "engine/base/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "game/common/configs/ConfigProviderService.h"
#include "game/ui/common/BuildSpritesConfig.h"

namespace game {
namespace {

/// A picture that differs between builds of the game.
class ConfiguredForBuildImageView : public Component {
public:
    // Needs to run before the component is enabled, as the sprite is fetched only then.
    void Construct(IConfigProviderService* configProviderService) { ConfigProviderService = configProviderService; }

protected:
    virtual Sprite GetSprite() const = 0;
    void OnEnabled() override {
        // Without an image, GetSprite isn't called at all.
        if (image) image->SetSprite(GetSprite());
    }

    Ref<Image> image;
    IConfigProviderService* ConfigProviderService = nullptr;

private:
    DESCRIBED(ConfiguredForBuildImageView)
};
DESCRIBE(ConfiguredForBuildImageView, image)

class LoadingImageView : public ConfiguredForBuildImageView {
    Sprite GetSprite() const override {
        // Without a service the image gets an empty sprite.
        return ConfigProviderService == nullptr ? Sprite()
                                                : ConfigProviderService->Get<BuildSpritesConfig>()->loadingScreen;
    }
    DESCRIBED(LoadingImageView)
};
DESCRIBE_DERIVED(LoadingImageView, ConfiguredForBuildImageView)

}  // namespace
}  // namespace game
