#pragma once

#include "engine/draw/painter.h"
#include "engine/skeleton/skeleton_view.h"

// Counts the parts of a figure that are drawn in a given color.
class ColorCounter : public Painter {
public:
    static int In(SkeletonView& figure, uint32_t color) {
        ColorCounter counter;
        counter.color_ = Color::Hex(color);
        figure.Draw(counter);
        return counter.corners_ / 4;  // Each part is a rectangle.
    }
    void DrawTriangles(const Texture&, std::span<const Vertex> drawn, std::span<const uint16_t>,
                       Blend) override {
        for (const Vertex& vertex : drawn) corners_ += Color::Bytes(vertex.r, vertex.g, vertex.b) == color_;
    }
    void PushClip(const Matrix&, Rect) override {}
    void PopClip() override {}

private:
    Color color_;
    int corners_ = 0;
};
