#pragma once

#include "ui/qz_popup.h"

class ScrollView;

// A longer text to read.
class QZPpHelp : public QZPopup {
public:
    void Bind(Binder& bind) override;
    void Open(std::string text);

private:
    ScrollView* scroll_ = nullptr;
};
