#pragma once

#include <string>

class HudParts;
class Image;
class Label;
class Object;
class Particles;

// How a night's run stands: its time, its map, its kills and the gauge that they fill.
class NightPanel {
public:
    explicit NightPanel(const HudParts& parts);

    void Reset();
    void ShowMap(const std::string& name);
    void ShowTime(int seconds);
    void ShowKills(int kills, float gauge);
    void ShowLevel(int level);
    void ShowLevelUp();  // light over the gauge, until it is hidden
    void HideLevelUp();

private:
    Label *time_, *map_, *kills_, *level_;
    Image* gauge_;
    Object* edge_;  // shines where the gauge ends
    Particles* newLevel_;
};
