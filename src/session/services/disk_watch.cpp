#include "session/services/disk_watch.h"

#include <utility>

#include "engine/base/save_store.h"
#include "ui/popups/message_popup.h"

void DiskWatch::Frame() {
    if (Saves().CanWrite())
        told_ = false;
    else if (!std::exchange(told_, true))
        MessagePopup::Say("msg_diskfull");
}
