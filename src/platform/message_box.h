#pragma once

namespace platform {

// Shows the boxes that other threads have asked for. Called by the main thread.
void show_waiting_messages();

}  // namespace platform
