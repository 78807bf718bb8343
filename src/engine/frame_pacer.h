#pragma once

// Shows a frame at every nth refresh of the display, all of the same length. All times are in seconds.
class FramePacer {
public:
    // The frames get the lowest rate from `framesPerSecond` on that divides the display's refresh rate.
    void SetRates(int framesPerSecond, int displayRate);
    void Restart(double now);  // Must also be called after a pause.

    double BeginFrame(double now);  // Returns the frame's length.
    // Half a refresh before the frame is due. The display itself waits for the refresh.
    double EarliestShow() const { return due_ - beat_ / 2; }
    void Shown(double now);

private:
    double beat_ = 1 / 60., period_ = 1 / 60.;
    double played_ = 0;
    double due_ = 0;
};
