#pragma once

#include <benchmark/benchmark.h>

#include "engine/draw/painter.h"

// Counts the vertices that it is given, and draws nothing.
class CountingPainter : public Painter {
public:
    CountingPainter() { pointSize_ = 0.01f; }  // The size of a layout point in the world.
    size_t vertices = 0;
    void DrawTriangles(const Texture&, std::span<const Vertex> drawn, std::span<const uint16_t>,
                       Blend) override {
        vertices += drawn.size();
        benchmark::DoNotOptimize(drawn.data());
    }
    void PushClip(const Matrix&, Rect) override {}
    void PopClip() override {}
};
