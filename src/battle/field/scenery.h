#pragma once

struct Combat;
class Object;

// Objects that stand on the field in only one kind of battle: a template in content/templates/scenery.xml.
class Scenery {
public:
    explicit Scenery(Object& parent) : parent_(parent) {}

    void Show(const char* name);  // Replaces the last one. Null shows none.
    // Sets how the scenery's zones slow the hero.
    void SetSlow(Combat& combat, float seconds, float fraction);

private:
    Object& parent_;
    Object* shown_ = nullptr;
};
