/*
 * Turns triangles into pixel coordinates and regroups them so that those of one batch are
 * contiguous. DrawTriangles appends to the unsorted lists, lets FindOrAddBatch choose a batch, and
 * records in pieces_ which range belongs to it. Finish then copies the pieces to their batches'
 * places in the final lists. Begin has to come first, because drawing and clipping read the top of
 * clipStack_, and Finish comes once after the last triangles.
 */
#include "engine/draw/batch_painter.h"

#include <algorithm>
#include <cmath>
#include <typeinfo>

#include "engine/draw/banded_texture.h"

namespace {

// How many of the latest batches are searched for one that new triangles can join.
constexpr size_t MaxBatchesSearched = 24;

uint8_t ScaleByte(uint8_t value, unsigned alpha) {
    // Adding 127 rounds to the nearest value instead of down, and an alpha of 255 leaves the value
    // unchanged.
    return uint8_t((value * alpha + 127) / 255);
}

}  // namespace

void BatchPainter::Box::Include(const Box& other) {
    left = std::min(left, other.left);
    top = std::min(top, other.top);
    right = std::max(right, other.right);
    bottom = std::max(bottom, other.bottom);
}

void BatchPainter::Begin(int pixelsWide, int pixelsHigh) {
    unsortedVertices_.clear();
    unsortedIndices_.clear();
    pieces_.clear();
    batches_.clear();
    batchBoxes_.clear();
    alphaStack_.clear();
    alpha_ = 1;
    light_.fill(255);
    // The whole picture is the outermost clip. It must stay on the stack, so each PopClip needs a
    // PushClip before it.
    clipStack_.assign(1, {0, 0, pixelsWide, pixelsHigh});
}

void BatchPainter::SetSpace(const Matrix& toPixels, float pointSize) {
    toPixels_ = toPixels;
    pointSize_ = pointSize;
}

void BatchPainter::SetLight(const Color& light) {
    const auto toByte = [](float value) { return unsigned(std::clamp(value, 0.f, 1.f) * 255 + 0.5f); };
    light_ = {toByte(light.r), toByte(light.g), toByte(light.b), toByte(light.a)};
}

void BatchPainter::DrawTriangles(const Texture& texture, std::span<const Vertex> vertices,
                                 std::span<const uint16_t> indices, Blend blend) {
    if (vertices.empty() || indices.empty()) return;
    if (typeid(texture) == typeid(BandedTexture))
        return static_cast<const BandedTexture&>(texture).DrawTriangles(*this, vertices, indices, blend);
    const size_t firstVertex = unsortedVertices_.size();
    // The box starts inside out, so that the first vertex sets all four sides.
    Box box{1e9f, 1e9f, -1e9f, -1e9f};
    // Joins the painter's alpha and the light's alpha into one factor from 0 to 255. An alpha of
    // 0.5 under full light gives 128.
    const auto alphaFactor = unsigned(std::clamp(alpha_, 0.f, 1.f) * float(light_[3]) + 0.5f);
    // Additive triangles need blending whatever their alpha is, so they start at 0 and their batch
    // never counts as opaque.
    uint8_t minAlpha = blend == Blend::Add ? 0 : 255;
    for (const Vertex& vertex : vertices) {
        const Vec2 point = toPixels_ * Vec2{vertex.x, vertex.y};
        const uint8_t alpha = ScaleByte(vertex.a, alphaFactor);
        minAlpha = std::min(minAlpha, alpha);
        // Colors are multiplied by the final alpha and the light. A red of 200 with alpha 128
        // under white light becomes 100.
        unsortedVertices_.push_back({point.x, point.y, ScaleByte(vertex.r, alpha * light_[0] / 255),
                                     ScaleByte(vertex.g, alpha * light_[1] / 255),
                                     ScaleByte(vertex.b, alpha * light_[2] / 255),
                                     blend == Blend::Add ? uint8_t(0) : alpha, vertex.u, vertex.v});
        box.Include({point.x, point.y, point.x, point.y});
    }
    const auto& clip = clipStack_.back();
    const Box clipBox{float(clip[0]), float(clip[1]), float(clip[2]), float(clip[3])};
    // Triangles outside the clip are taken back before a piece or batch refers to them, so the
    // unsorted lists keep no gaps.
    if (!box.Touches(clipBox)) {
        unsortedVertices_.resize(firstVertex);
        return;
    }
    const size_t batch = FindOrAddBatch(texture, box);
    // A piece grows as long as successive calls go to the same batch. A change of batch starts a
    // new one at the current ends of the lists.
    if (pieces_.empty() || pieces_.back().batch != batch)
        pieces_.push_back({batch, int(firstVertex), 0, int(unsortedIndices_.size()), 0});
    Piece& piece = pieces_.back();
    // Indices count from the piece's first vertex, so vertexCount must be raised after this. If
    // the piece already has 4 vertices, index 0 becomes 4.
    for (uint16_t index : indices) unsortedIndices_.push_back(piece.vertexCount + index);
    piece.vertexCount += int(vertices.size());
    piece.indexCount += int(indices.size());
    batches_[batch].isOpaque &= minAlpha == 255;
    batches_[batch].vertexCount += int(vertices.size());
    batches_[batch].indexCount += int(indices.size());
}

// Returns the earliest batch that triangles in the box can join, or a new one. Later batches are drawn
// over that one, so none of them may overlap the box. In a list, this draws all panels before all icons.
size_t BatchPainter::FindOrAddBatch(const Texture& texture, const Box& box) {
    const size_t end = batches_.size();
    size_t found = end;
    // Goes from the latest batch backwards. The match is tested before the overlap, because
    // triangles that join a batch are drawn after its present content and may cover it. They can't
    // move ahead of a batch that they overlap, so the search ends there.
    for (size_t i = end; i-- > 0 && i + MaxBatchesSearched >= end;) {
        if (batches_[i].texture == &texture && batches_[i].clip == clipStack_.back()) found = i;
        if (batchBoxes_[i].Touches(box)) break;
    }
    if (found < end) {
        // The box must grow with the batch, or later searches would miss overlaps with the added
        // triangles.
        batchBoxes_[found].Include(box);
        return found;
    }
    batches_.push_back({&texture, clipStack_.back(), 0, 0, 0, 0});
    batchBoxes_.push_back(box);
    return end;
}

void BatchPainter::Finish() {
    int vertex = 0, index = 0;
    for (Batch& batch : batches_) {
        // The counts give each batch its range: batches with 6 and 4 vertices start at 0 and 6.
        batch.firstVertex = vertex;
        batch.firstIndex = index;
        vertex += batch.vertexCount;
        index += batch.indexCount;
        batch.vertexCount = batch.indexCount = 0;  // Counted again while the lists are filled.
    }
    vertices_.resize(unsortedVertices_.size());
    indices_.resize(unsortedIndices_.size());
    // Pieces are in drawing order, so triangles within a batch keep theirs. The batch's counts
    // serve as write positions.
    for (const Piece& piece : pieces_) {
        Batch& batch = batches_[piece.batch];
        std::copy_n(unsortedVertices_.begin() + piece.firstVertex, piece.vertexCount,
                    vertices_.begin() + batch.firstVertex + batch.vertexCount);
        // Makes the indices relative to the batch. In a piece that follows 4 vertices of its
        // batch, index 2 becomes 6.
        std::transform(unsortedIndices_.begin() + piece.firstIndex,
                       unsortedIndices_.begin() + piece.firstIndex + piece.indexCount,
                       indices_.begin() + batch.firstIndex + batch.indexCount,
                       [&](int i) { return i + batch.vertexCount; });
        batch.vertexCount += piece.vertexCount;
        batch.indexCount += piece.indexCount;
    }
}

void BatchPainter::PushClip(const Matrix& transform, Rect area) {
    const Rect box = (toPixels_ * transform).MapRect(area);
    const auto outer = clipStack_.back();
    // Each clip is limited to the one around it. An area wholly outside becomes empty instead of
    // inverted: with an outer range of 0 to 100, an area from 150 to 200 gets 100 for both left
    // and right.
    const int left = std::clamp(int(std::lround(box.x)), outer[0], outer[2]);
    const int top = std::clamp(int(std::lround(box.y)), outer[1], outer[3]);
    const int right = std::clamp(int(std::lround(box.Right())), left, outer[2]);
    // Rect::Top returns the larger y. Pixels are counted downwards, so here it is the lower edge.
    const int bottom = std::clamp(int(std::lround(box.Top())), top, outer[3]);
    clipStack_.push_back({left, top, right, bottom});
}

void BatchPainter::PopClip() {
    clipStack_.pop_back();
}
