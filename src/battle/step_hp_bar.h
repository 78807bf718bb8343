#pragma once

class BigInt;
class HudParts;
class Image;
class Label;
class Slider;
class SteppedHp;

// Stepped health on the screen, in a colour for each step with the next one behind it.
class StepHpBar {
public:
    StepHpBar(const HudParts& parts, const char* stepKey);  // "guild_sosstep": "Step {0}"
    void ShowStep(const SteppedHp& hp);
    void ShowLeft(const SteppedHp& hp);
    void ShowNumbers(const SteppedHp& hp);  // what is left of the step …
    void ShowTotal(const BigInt& damage);   // … or all that was dealt
    void ShowTime(int seconds);

private:
    const char* stepKey_;
    Slider* sldStepHp;
    Image *imgStepHpBack, *imgStepHpFront;
    Label *txtStepHpTime, *txtStepHpStep, *txtStepHpHp;
};
