#pragma once

#include <array>
#include <span>
#include <vector>

#include "engine/draw/painter.h"

// Collects a frame's triangles, in pixels, and groups them into batches that take one draw call each.
// Triangles join an earlier batch of the same texture and clip if nothing drawn in between overlaps them: a
// list whose rows have a panel, an icon and a text takes a few calls instead of three per row. Works without
// a graphics device, and allocates nothing once its buffers have grown.
class BatchPainter : public Painter {
public:
    // The vertices' colors are premultiplied by their alpha, like the textures. Blend::Add sets alpha to 0,
    // so that both kinds of blending share a batch.
    struct Batch {
        const Texture* texture = nullptr;
        std::array<int, 4> clip{};  // Left, top, right and bottom in pixels.
        int firstVertex = 0, vertexCount = 0, firstIndex = 0, indexCount = 0;
        bool isOpaque = true;  // All its vertices have full alpha.
    };

    void Begin(int pixelsWide, int pixelsHigh);
    void SetSpace(const Matrix& toPixels, float pointSize);
    void SetLight(const Color& light);  // Tints everything that is drawn after this call.
    // Fills the three lists below, which are valid until Begin.
    void Finish();

    std::span<const Batch> Batches() const { return batches_; }
    std::span<const Vertex> Vertices() const { return vertices_; }
    std::span<const int> Indices() const { return indices_; }  // 0 is the batch's first vertex.

    void DrawTriangles(const Texture& texture, std::span<const Vertex> vertices,
                       std::span<const uint16_t> indices, Blend blend = Blend::Normal) override;
    void PushClip(const Matrix& transform, Rect area) override;
    void PopClip() override;

private:
    // Consecutive triangles of the unsorted lists that belong to one batch.
    struct Piece {
        size_t batch;
        int firstVertex, vertexCount, firstIndex, indexCount;
    };
    struct Box {
        float left, top, right, bottom;
        bool Touches(const Box& other) const {
            return left < other.right && other.left < right && top < other.bottom && other.top < bottom;
        }
        void Include(const Box& other);
    };
    size_t FindOrAddBatch(const Texture& texture, const Box& box);

    std::array<unsigned, 4> light_{255, 255, 255, 255};
    std::vector<Vertex> unsortedVertices_, vertices_;
    // In the unsorted list, 0 is the first vertex of the piece.
    std::vector<int> unsortedIndices_, indices_;
    std::vector<Piece> pieces_;
    std::vector<Batch> batches_;
    std::vector<Box> batchBoxes_;  // The area that each batch covers.
    std::vector<std::array<int, 4>> clipStack_;
};
