#pragma once

namespace engine {

/// Puts the 60 MB that loading is sure to fill into large pages: the system hands those out faster, and the processor
/// finds things in them sooner. Call it first. Where there are no large pages, nothing changes.
void UseLargePages();

}  // namespace engine
