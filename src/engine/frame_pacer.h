#pragma once

// Keeps frames in step with the display: one at every nth of its beats, all equally long. Times are seconds.
class FramePacer {
public:
    // The rate that comes of it is the next one upward that the display can keep.
    void SetRates(int framesASecond, int displayBeatsASecond);
    void Restart(double now);  // also after a pause

    double BeginFrame(double now);  // how far the game goes on in it
    // Half a beat before the frame is due: the display does the rest of the waiting.
    double EarliestShow() const { return due_ - beat_ / 2; }
    void Shown(double now);

private:
    double beat_ = 1 / 60., period_ = 1 / 60.;
    double played_ = 0;  // the time that the game has reached
    double due_ = 0;
};
