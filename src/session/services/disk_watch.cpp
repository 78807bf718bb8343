#include "session/services/disk_watch.h"

#include "engine/base/save_store.h"
#include "ui/popups/message_popup.h"

void DiskWatch::Frame() {
    const bool full = !Saves().CanWrite();
    if (full && !told_) MessagePopup::Say("msg_diskfull");
    told_ = full;
}
