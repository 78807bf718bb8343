#pragma once

#include <array>
#include <span>
#include <vector>

#include "engine/draw/painter.h"

// Collects a frame as triangles in pixels and joins what can go to the graphics card in one call. A piece
// joins an earlier batch of the same texture and clip when nothing drawn in between touches it: a list of
// rows with a panel, an icon and a text each takes a few calls, not three a row. Needs no device, and once
// its buffers have grown no memory.
class BatchPainter : public Painter {
public:
    // Colors are multiplied by their alpha, as the textures are: light that is added has alpha 0, so both
    // kinds of blending share a batch.
    struct Batch {
        const Texture* texture = nullptr;
        std::array<int, 4> clip{};  // left, top, right, bottom in pixels
        int firstVertex = 0, vertexCount = 0, firstIndex = 0, indexCount = 0;
        bool solid = true;  // no vertex lets anything through
    };

    void Begin(int pixelsWide, int pixelsHigh);
    void SetSpace(const Matrix& toPixels, float pointSize);
    void SetLight(const Color& light);  // tints what follows
    void Finish();                      // from here on the three lists below hold the frame

    std::span<const Batch> Batches() const { return batches_; }
    std::span<const Vertex> Vertices() const { return vertices_; }
    std::span<const int> Indices() const { return indices_; }  // counted from the batch's first vertex

    void Triangles(const Texture& texture, std::span<const Vertex> vertices,
                   std::span<const uint16_t> indices, Blend blend = Blend::Normal) override;
    void PushClip(const Matrix& place, Rect area) override;
    void PopClip() override;

private:
    // A stretch of arrived triangles that belongs to one batch.
    struct Piece {
        size_t batch;
        int firstVertex, vertexCount, firstIndex, indexCount;
    };
    struct Box {
        float left, top, right, bottom;
        bool Touches(const Box& o) const {
            return left < o.right && o.left < right && top < o.bottom && o.top < bottom;
        }
        void Include(const Box& o);
    };
    size_t BatchFor(const Texture& texture, const Box& box);

    std::array<unsigned, 4> light_{255, 255, 255, 255};
    std::vector<Vertex> arrived_, vertices_;
    std::vector<int> arrivedIndices_, indices_;  // arrived ones count from their piece's first vertex
    std::vector<Piece> pieces_;
    std::vector<Batch> batches_;
    std::vector<Box> boxes_;  // what each batch covers
    std::vector<std::array<int, 4>> clips_;
};
