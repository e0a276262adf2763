/*
 * Binds a content service that gives nothing out. Both overloads, for one content or a list, leave
 * the game as it was and do not report that to the caller.
 */
#include "engine/container/Implements.h"
#include "game/Infrastructure/Installers/Binding.h"
#include "game/Velmora/Common/Metagame/Services/IContentService.h"

namespace game {
namespace {

class NoContent final : public Implements<IContentService> {
public:
    void ApplyContent(Game&, const std::vector<std::shared_ptr<IContent>>&, const ResourceTransactionData&) override {}
    void ApplyContent(Game&, const std::shared_ptr<IContent>&, const ResourceTransactionData&) override {}
};

}  // namespace

STAND_IN(ContentService) { builder.Bind<IContentService, NoContent>(); }

}  // namespace game
