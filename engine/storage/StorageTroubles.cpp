/*
 * Collects storage problems in one list, which a reset empties. At most one of them is NotWritten,
 * as Add drops an earlier one first. A later successful write takes it off the list through
 * EndNotWritten.
 */
#include "engine/storage/StorageTroubles.h"

#include <algorithm>
#include <utility>

#include "engine/loop/FrameLoop.h"

namespace engine {
namespace {

std::vector<StorageTrouble>& Troubles() {
    static auto& troubles = *new std::vector<StorageTrouble>;
    return troubles;
}
bool IsNotWritten(const StorageTrouble& trouble) { return trouble.What == StorageTrouble::Kind::NotWritten; }
const ResetHook s_reset{[] { Troubles().clear(); }};

}  // namespace

void StorageTroubles::Add(StorageTrouble trouble) {
    if (IsNotWritten(trouble)) EndNotWritten();  // one is enough, with the latest reason
    Troubles().push_back(std::move(trouble));
}
void StorageTroubles::EndNotWritten() { std::erase_if(Troubles(), IsNotWritten); }
const std::vector<StorageTrouble>& StorageTroubles::All() { return Troubles(); }

}  // namespace engine
