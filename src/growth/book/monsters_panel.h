#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/scene/component.h"

class CostButton;
class Detail;
class Shelf;
class TotalStrip;
struct dBook;

// The book's monsters on a shelf, and of the chosen one its kills, its notes and where it lives.
class MonstersPanel : public Component {
public:
    std::function<void()> onChoose;

    void Enter();  // on the first one that can rise, else where it was
    void Choose(int book);
    void Draw();
    void Sparkle() const;
    const dBook* Chosen() const;  // null in a book without monsters
    static std::string NameOf(const dBook& book);

    void Bind(Binder& bind) override;

private:
    const dBook& At(int n) const;
    void DrawTotal();
    void DrawDetail(const dBook& book);
    void DrawProgress(const dBook& book);

    TotalStrip* total_ = nullptr;
    Shelf* shelf_ = nullptr;
    Detail* detail_ = nullptr;
    CostButton* raise_ = nullptr;
    std::vector<int> books_;  // by place on the shelf
};
