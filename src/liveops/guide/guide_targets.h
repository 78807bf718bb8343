#pragma once

class Object;
struct dMission;

// Returns the button that the player shall press next for a mission, or null if there is none in this view.
// `screen` is the view's screen, or the main layer for view 0.
Object* FindGuideTarget(const dMission& mission, int view, const Object& screen);
