/*
 * Appends lines to the label of the current log, and switches the canvases between the log's layer
 * alone and all the other layers.
 */
#include "ui/kit/developer_log.h"

#include "engine/draw/camera.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(DeveloperLog)

void DeveloperLog::Print(const std::string& line) {
    const DeveloperLog* log = Current();
    if (!log) return;
    constexpr size_t maxLength = 1000;  // In bytes. The label has no room for more.
    Label& label = *log->object->Get<Label>();
    std::string text = label.Text() + "\n" + line;
    // Cuts from the top at a line break: with 1200 bytes the search starts at byte 200, so at most
    // 1000 remain and no line is left half.
    if (text.size() > maxLength) text.erase(0, text.find('\n', text.size() - maxLength));
    label.SetText(std::move(text));
}

void DeveloperLog::ShowAlone(bool alone) {
    const uint32_t logLayer = LayerMask("DisabledUi");
    Canvas::visibleLayers = alone ? logLayer : ~logLayer;
}
