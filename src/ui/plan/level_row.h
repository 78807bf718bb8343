#pragma once

#include <string>

#include "engine/scene/component.h"

class CostButton;
class Image;
class Label;

// A row in a list of levels, stages or notices: the name, a note below it, and a picture for its state.
class LevelRow : public Component {
public:
    enum class State { Available, Done, Locked, Current };  // Current: the hero fights there now.

    CostButton* button = nullptr;  // Hidden by default. It covers the state's picture.
    bool marksHero = false;  // The name is yellow where the hero fights, instead of in the selected row.

    void Show(std::string name, std::string note, State state);

    void Bind(Binder& bind) override;

private:
    Image *background_ = nullptr, *playerIcon_ = nullptr;
    Label *name_ = nullptr, *note_ = nullptr;
    Object *doneMark_ = nullptr, *lockIcon_ = nullptr, *selectionFrame_ = nullptr;
};
