/*
 * Applies a configured draw order to materials once at initialization. The controller reads the
 * queue type from the game features and passes it to the service. The service fetches the matching
 * map through RenderQueueConfigurations and writes each queue value into the materials listed
 * under it. Nothing is remembered, so earlier queue values are not restored when another type is
 * set.
 */
#include "engine/container/Implements.h"
#include "engine/render/Material.h"
#include "game/common/Binding.h"
#include "game/common/INeedInitialize.h"
#include "game/metagame/configuration/IGameFeaturesConfiguration.h"
#include "game/performance/IMaterialRenderQueueService.h"

namespace game {
namespace {

class RenderQueueConfigurations final : public Implements<IRenderQueueConfigurations> {
public:
    explicit RenderQueueConfigurations(RenderQueueConfig* config) : _config(config) {}
    const OrderedMap<int, std::vector<Material*>>& GetMaterialsConfig(RenderQueueType queueType) const override {
        // Static because the method returns a reference, which must stay valid after the call when
        // the type has no configuration.
        static const OrderedMap<int, std::vector<Material*>> s_none;
        const auto* config = _config->TryGetConfig(queueType);
        return config == nullptr ? s_none : *config;
    }

private:
    RenderQueueConfig* _config;
};

class MaterialRenderQueueService final : public Implements<IMaterialRenderQueueService> {
public:
    explicit MaterialRenderQueueService(IRenderQueueConfigurations* configurations) : _configurations(configurations) {}
    void SetQueue(RenderQueueType queueType) override {
        for (const auto& [queue, materials] : _configurations->GetMaterialsConfig(queueType).Items()) {
            // Changes the material itself, so everything drawn with this same material object is
            // affected. A material listed under two queue values keeps the one visited last.
            for (Material* material : materials) material->Queue = queue;
        }
    }

private:
    IRenderQueueConfigurations* _configurations;
};

/// Sets the order in which materials are drawn, chosen by a remote setting.
class MaterialRenderQueueController final : public Implements<INeedInitialize> {
public:
    MaterialRenderQueueController(IGameFeaturesConfiguration* gameFeaturesConfiguration,
                                  IMaterialRenderQueueService* renderQueueService)
        : _gameFeaturesConfiguration(gameFeaturesConfiguration), _renderQueueService(renderQueueService) {}
    void Initialize() override {
        // The number is cast without a range check; one that has no configuration ends in the
        // empty map and changes no material.
        _renderQueueService->SetQueue(
            static_cast<RenderQueueType>(_gameFeaturesConfiguration->MaterialRenderQueueType()));
    }

private:
    IGameFeaturesConfiguration* _gameFeaturesConfiguration;
    IMaterialRenderQueueService* _renderQueueService;
};

}  // namespace

BINDING(RenderQueueConfigurations) { builder.Bind<IRenderQueueConfigurations, RenderQueueConfigurations>(); }
BINDING(MaterialRenderQueueService) { builder.Bind<IMaterialRenderQueueService, MaterialRenderQueueService>(); }
BINDING(MaterialRenderQueueController) { builder.BindInterfacesTo<MaterialRenderQueueController>(); }

}  // namespace game
