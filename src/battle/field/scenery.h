#pragma once

struct Combat;
class Object;

// Objects that stand on the field in only one kind of battle: a template in content/templates/scenery.xml.
class Scenery {
public:
    explicit Scenery(Object& parent) : parent_(parent) {}

    void Show(const char* name);  // Replaces the template shown before. Null shows none.
    // Sets for how long the scenery's zones slow the hero, and what fraction of his speed he loses.
    void SetSlow(Combat& combat, float seconds, float fraction);

private:
    Object& parent_;
    Object* shown_ = nullptr;
};
