#pragma once

#include <functional>
#include <string>

#include "engine/base/big_int.h"
#include "engine/scene/tween.h"
#include "ui/screens/game_screen.h"

class Image;
class Label;
class Particles;

// How a challenge's battle has ended (template "ResultScreen"): ribbon, hero and confetti, and two numbers
// that count up. It lies over the covered field until the lobby or the next battle takes its place:
//
//     result->ShowOutcome(won);
//     result->CountUp(gained, total, [](const BigInt& n) { return FormatString::TextBigNumber(n); });
//     co_await result->Left(goesOn);
class ResultScreen : public GameScreen {
public:
    void Bind(Binder& bind) override;

    void ShowOutcome(bool won);  // opens it
    using Written = std::function<std::string(const BigInt& number)>;
    void CountUp(const BigInt& gained, const BigInt& total, const Written& written);
    Routine Left(bool goesOn);  // by the player; with `goesOn` after a moment by itself

protected:
    virtual void Counting(float /*progress*/) {}  // from 0 to 1, along with the numbers

private:
    void Closed() override;
    bool MayClose() override { return std::exchange(left_, true); }

    std::string backdrop_;
    Image *picture_ = nullptr, *upper_ = nullptr, *lower_ = nullptr;
    Object *won_ = nullptr, *lost_ = nullptr, *winner_ = nullptr, *loser_ = nullptr, *rays_ = nullptr,
           *ribbon_ = nullptr, *ok_ = nullptr;
    Label *title_ = nullptr, *gained_ = nullptr, *total_ = nullptr;
    Particles* confetti_ = nullptr;
    Tween counting_;
    bool left_ = false;
};
