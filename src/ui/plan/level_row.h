#pragma once

#include <string>
#include <vector>

#include "engine/scene/component.h"

class CostButton;
class Image;
class Label;
struct nGoods;

// A row of a shelf of levels or stages: its name over a note, and how far the player is with it.
class LevelRow : public Component {
public:
    enum class State { Open, Done, Locked, Here };  // Here: the hero fights there

    CostButton* button = nullptr;  // hidden by default; takes the place of the state's picture

    void Show(std::string name, std::string note, State state);
    void ShowGains(const std::vector<nGoods>& goods);  // beside the name: what winning it pays

    void Bind(Binder& bind) override;

private:
    Image *back_ = nullptr, *face_ = nullptr;
    Label *name_ = nullptr, *note_ = nullptr;
    Object *done_ = nullptr, *lock_ = nullptr, *select_ = nullptr, *gains_ = nullptr;
};
