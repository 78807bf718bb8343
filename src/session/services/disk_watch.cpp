/*
 * Remembers the last frame's state, so that a lasting failure opens a single message.
 */
#include "session/services/disk_watch.h"

#include "engine/base/save_store.h"
#include "ui/popups/message_popup.h"

void DiskWatch::Frame() {
    const bool full = !Saves().CanWrite();
    if (full && !reported_) MessagePopup::OpenByKey("msg_diskfull");
    reported_ = full;
}
