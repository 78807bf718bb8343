#pragma once

struct Combat;
class Object;

// What stands on the field in one kind of battle alone: a template of content/templates/scenery.xml.
class Scenery {
public:
    explicit Scenery(Object& parent) : parent_(parent) {}

    void Show(const char* name);                              // in place of the last one; null: none
    void SetSlow(Combat& combat, float seconds, float part);  // of its zones that slow the hero

private:
    Object& parent_;
    Object* shown_ = nullptr;
};
