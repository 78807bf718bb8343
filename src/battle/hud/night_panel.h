#pragma once

#include <string>

class HudParts;
class Image;
class Label;
class Object;
class Particles;

// The state of a Horde Night: its time, map, kills and level, and a gauge of the kills towards the next
// level.
class NightPanel {
public:
    explicit NightPanel(const HudParts& parts);

    void Reset();
    void ShowMap(const std::string& name);
    void ShowTime(int seconds);
    void ShowKills(int kills, float fraction);  // Fills the gauge up to this fraction.
    void ShowLevel(int level);
    void ShowLevelUp();  // Lights up the gauge until HideLevelUp.
    void HideLevelUp();

private:
    Label *time_, *map_, *kills_, *level_;
    Image* gauge_;
    Object* edge_;  // Shines at the upper end of the gauge's filling.
    Particles* levelUpLight_;
};
