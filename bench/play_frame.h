#pragma once

#include <benchmark/benchmark.h>

#include <algorithm>
#include <vector>

#include "engine/draw/batch_painter.h"
#include "engine/draw/device_texture.h"
#include "engine/draw/graphics.h"
#include "engine/scene/world.h"

// What follows the steps of a frame, without the drawing itself, which is the graphics card's work: drawing
// data, and pictures on their way to the card.
inline void PrepareDrawing() {
    DeviceTexture::BeginFrame(true);
    for (const BatchPainter::Batch& batch : Graphics::Build(true).Batches())
        static_cast<const DeviceTexture*>(batch.texture)->ForDrawing(true);
    DeviceTexture::DropUnused();
}

inline void PlayFrame() {
    World::Step(1 / 60.);
    PrepareDrawing();
}

// How many calls to the graphics card frames take: one may show what the next doesn't.
class DrawCalls {
public:
    void Note(const BatchPainter& frame) { counts_.push_back(double(frame.Batches().size())); }
    void Report(benchmark::State& state) {
        std::ranges::sort(counts_);
        state.counters["draw calls"] = counts_[counts_.size() / 2];
        state.counters["draw calls at most"] = counts_.back();
    }

private:
    std::vector<double> counts_;
};
