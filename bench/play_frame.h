#pragma once

#include <benchmark/benchmark.h>

#include <algorithm>
#include <vector>

#include "engine/draw/batch_painter.h"
#include "engine/draw/device_texture.h"
#include "engine/draw/renderer.h"
#include "engine/scene/world.h"

// Does what follows the steps of a frame, up to the work of the graphics card: makes the drawing data and
// sends pictures to the card.
inline void PrepareDrawing() {
    constexpr bool quick = true, blended = true;
    DeviceTexture::BeginFrame(quick);
    for (const BatchPainter::Batch& batch : Renderer::BuildFrame(quick).Batches())
        static_cast<const DeviceTexture*>(batch.texture)->PrepareForDrawing(blended);
    DeviceTexture::ReleaseUnused();
}

inline void PlayFrame() {
    World::Step(1 / 60.);
    PrepareDrawing();
}

// Reports how many calls to the graphics card a frame needs: the median and the maximum of several frames,
// because one may draw what the next doesn't.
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
