#pragma once

#include <benchmark/benchmark.h>

#include "engine/draw/painter.h"

// Counts the vertices of what is drawn at the world's scale, and draws nothing.
class CountingPainter : public Painter {
public:
    CountingPainter() { pointSize_ = 0.01f; }
    size_t vertices = 0;
    void DrawTriangles(const Texture&, std::span<const Vertex> drawn, std::span<const uint16_t>,
                       Blend) override {
        vertices += drawn.size();
        benchmark::DoNotOptimize(drawn.data());
    }
    void PushClip(const Matrix&, Rect) override {}
    void PopClip() override {}
};
