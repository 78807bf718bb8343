#pragma once

class DamageMeter;
class Label;
class Object;

// The developers' figures over the battle: how fast it is drawn, how long it has run, and what the hero's
// normal attacks deal. The meter counts only while they are shown; no player sees them.
class TestOverlay {
public:
    TestOverlay(Object& layer, DamageMeter& meter) : layer_(layer), meter_(meter) {}

    void Show(bool on);
    void Step(float realDt);

private:
    Label& Line(const char* name) const;

    Object& layer_;
    DamageMeter& meter_;
    Object* lines_ = nullptr;  // made when they are first shown
    int seconds_ = 0;
    float second_ = 0;  // how much of the next one has passed
};
