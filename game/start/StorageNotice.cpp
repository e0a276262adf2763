#include <cerrno>
#include <cstddef>
#include <cstring>
#include <string>

#include "engine/base/Format.h"
#include "engine/base/Ref.h"
#include "engine/loop/Clock.h"
#include "engine/loop/FrameLoop.h"
#include "engine/scene/SceneObject.h"
#include "engine/storage/StorageTroubles.h"
#include "engine/text/Localisation.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "engine/ui/Windows.h"

namespace game {
namespace {

using namespace engine;

constexpr double SecondsToRead = 15;

/// A bar at the bottom edge. It warns for as long as the game can't be saved, and says once what happened to a damaged
/// save. It stops nothing and takes no input.
class StorageNoticeView : public Component {
public:
    Text* message = nullptr;
    DESCRIBED(StorageNoticeView)
};
DESCRIBE(StorageNoticeView, message)

struct Notice {
    Ref<SceneObject> Canvas;
    std::size_t Told = 0;  // number of one-off troubles already shown
    double Until = 0;      // s of real time
};
Notice s_notice;
const ResetHook s_reset{[] { s_notice = {}; }};

const char* TermOf(StorageTrouble::Kind kind) {
    switch (kind) {
        case StorageTrouble::Kind::NotWritten:
            return "Save/NotWritten";
        case StorageTrouble::Kind::SetAside:
            return "Save/SetAside";
        case StorageTrouble::Kind::TakenFromCopy:
            return "Save/TakenFromCopy";
        case StorageTrouble::Kind::Missing:
            return "Save/Missing";
    }
    return "";
}

/// Leaves out details such as the FILE in "Can't write FILE: No space left on device"; the log has the full message.
std::string InPlainWords(const std::string& reason) {
    if (reason.ends_with(std::strerror(ENOSPC))) return Localisation::Translate("Save/DiskFull");
    if (reason.ends_with(std::strerror(EACCES)) || reason.ends_with(std::strerror(EROFS))) {
        return Localisation::Translate("Save/NotAllowed");
    }
    return reason;
}

void Show(const StorageTrouble& trouble) {
    if (s_notice.Canvas == nullptr) {
        SceneObject* canvas = SceneObject::CreateCanvas("StorageNotice");
        canvas->KeepAcrossScenes();
        canvas->Get<Canvas>()->Order = 900;
        Windows::Make("StorageNoticeView", &canvas->GetTransform());
        s_notice.Canvas = canvas;
    }
    StorageNoticeView* view = s_notice.Canvas->GetInChildren<StorageNoticeView>();
    view->message->SetText(
        Format(Localisation::Translate(TermOf(trouble.What)), trouble.Place, InPlainWords(trouble.Reason)));
}

void Tell() {
    const auto& troubles = StorageTroubles::All();
    if (troubles.empty() && s_notice.Canvas == nullptr) return;
    const double now = Clock::PreciseRealTime();
    if (now < s_notice.Until) return;
    const StorageTrouble* next = nullptr;
    std::size_t over = 0;
    for (const StorageTrouble& trouble : troubles) {
        if (trouble.What == StorageTrouble::Kind::NotWritten) {
            if (next == nullptr) next = &trouble;
        } else if (over++ == s_notice.Told) {
            next = &trouble;
        }
    }
    if (next == nullptr) {
        if (s_notice.Canvas != nullptr) s_notice.Canvas->Destroy();
        s_notice.Canvas = nullptr;
        return;
    }
    const bool isLasting = next->What == StorageTrouble::Kind::NotWritten;
    if (!isLasting) ++s_notice.Told;
    s_notice.Until = now + (isLasting ? 1 : SecondsToRead);
    Show(*next);
}

const FrameHook s_tell{FramePhase::EndOfFrame, &Tell};

}  // namespace
}  // namespace game
