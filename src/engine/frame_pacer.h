#pragma once

// Decides when each frame is shown and how much game time it gets, so that all frames last equally many
// refreshes of the display. All times are in seconds.
class FramePacer {
public:
    // Uses the lowest frame rate that divides the display's refresh rate and isn't clearly below
    // `framesPerSecond`, or the refresh rate itself if that is lower.
    void SetRates(int framesPerSecond, int displayRate);
    void Restart(double now);  // Must also be called after a pause.

    double BeginFrame(double now);  // Returns the frame's length.
    // Half a refresh before the frame is due. Renderer::ShowFrame waits for the refresh itself.
    double EarliestShowTime() const { return nextFrameTime_ - refreshInterval_ / 2; }
    void OnFrameShown(double now);

private:
    double refreshInterval_ = 1 / 60., frameInterval_ = 1 / 60.;
    double gameTime_ = 0;
    double nextFrameTime_ = 0;
};
