/*
 * Draws sprites into a BatchPainter and checks the batches, vertices and indices that come out,
 * without a window. The two sprites have textures of their own, so drawing them in turn is what
 * could split the batches. A test draws first, then calls Finish, directly or through Order, and
 * reads the results after that.
 */
#include <gtest/gtest.h>

#include "engine/art/picture.h"
#include "engine/draw/batch_painter.h"

namespace {

class BatchPainterTest : public testing::Test {
protected:
    void SetUp() override {
        for (Sprite* sprite : {&panel, &text}) {
            sprite->texture = Texture::Make(Picture(8, 8));
            sprite->size = {10, 10};
        }
        painter.Begin(200, 100);
        // Turns y around, since it goes up in the tests and down in pixels: y = 30 becomes 100 -
        // 30 = 70.
        painter.SetSpace({1, 0, 0, -1, 0, 100}, 1);
    }
    void Draw(const Sprite& sprite, float x, float y, const Color& tint = {}, Blend blend = Blend::Normal) {
        painter.DrawSprite(sprite, {1, 0, 0, 1, x, y}, tint, blend);
    }
    // Finishes the painter, so it comes after the last Draw.
    std::vector<const Texture*> Order() {
        painter.Finish();
        std::vector<const Texture*> order;
        for (const auto& batch : painter.Batches()) order.push_back(batch.texture);
        return order;
    }
    using Textures = std::vector<const Texture*>;

    Sprite panel, text;
    BatchPainter painter;
};

}  // namespace

TEST_F(BatchPainterTest, RowsOfPanelAndTextTakeTwoBatches) {
    // Rows are 20 apart and sprites 10 high. As the rows don't touch, all panels can be drawn
    // before all texts without a visible change.
    for (float y = 10; y < 90; y += 20) {
        Draw(panel, 50, y);
        Draw(text, 50, y);
    }
    EXPECT_EQ(Order(), (Textures{panel.texture.get(), text.texture.get()}));
    // Four rows with one panel each, made of two triangles with three indices each.
    EXPECT_EQ(painter.Batches()[0].indexCount, 4 * 6);
    // Each batch's indices point into its own vertices.
    for (const auto& batch : painter.Batches())
        for (int index : painter.Indices().subspan(size_t(batch.firstIndex), size_t(batch.indexCount)))
            EXPECT_LT(index, batch.vertexCount);
}

TEST_F(BatchPainterTest, RowsOfPanelTextAndPanelTakeThreeBatches) {
    for (float y = 10; y < 90; y += 20) {
        Draw(panel, 50, y);
        Draw(text, 50, y);
        Draw(panel, 50, y);
    }
    EXPECT_EQ(Order(), (Textures{panel.texture.get(), text.texture.get(), panel.texture.get()}));
}

TEST_F(BatchPainterTest, WhatLiesOnTopStaysOnTop) {
    // The sprites are 10 wide and 5 apart, so each covers part of the one before. Joining the two
    // panels in one batch would put the last one under the text.
    Draw(panel, 50, 50);
    Draw(text, 55, 50);
    Draw(panel, 60, 50);
    EXPECT_EQ(Order(), (Textures{panel.texture.get(), text.texture.get(), panel.texture.get()}));
}

TEST_F(BatchPainterTest, ClipsNestAndDropWhatIsOutside) {
    painter.PushClip({}, {20, 20, 60, 40});
    // The clips share x from 60 to 80 and y from 20 to 60. With y turned around, that is 40 to 80
    // in pixels.
    painter.PushClip({}, {60, 0, 100, 100});
    Draw(panel, 70, 30);
    Draw(panel, 30, 30);  // It lies only inside the outer clip.
    painter.PopClip();
    painter.PopClip();
    painter.Finish();
    ASSERT_EQ(painter.Batches().size(), 1u);
    // Left, top, right and bottom, in pixels from the upper left corner.
    EXPECT_EQ(painter.Batches()[0].clip, (std::array{60, 40, 80, 80}));
    EXPECT_EQ(painter.Batches()[0].vertexCount, 4);
}

TEST_F(BatchPainterTest, ColorsCarryAlphaLightAndBlending) {
    painter.PushAlpha(0.5f);
    Draw(panel, 50, 50, {1, 0, 0, 1});
    painter.PopAlpha();
    painter.SetLight({0.5f, 0.5f, 0.5f, 1});
    Draw(panel, 80, 50, {1, 1, 1, 1}, Blend::Add);
    painter.Finish();
    // Additive blending is expressed by the vertex alpha alone, so both sprites fit into one
    // batch.
    ASSERT_EQ(painter.Batches().size(), 1u);
    // A sprite has four vertices, so the second one begins at 4.
    const Vertex faded = painter.Vertices()[0], shining = painter.Vertices()[4];
    EXPECT_NEAR(faded.r, 128, 1);  // Colors are multiplied by their alpha.
    EXPECT_EQ(faded.g, 0);
    EXPECT_NEAR(faded.a, 128, 1);
    EXPECT_NEAR(shining.r, 128, 1);
    EXPECT_EQ(shining.a, 0);  // With alpha 0, the color is added to what lies below.
}

TEST_F(BatchPainterTest, BordersKeepTheirSizeUntilThereIsNoRoom) {
    panel.border = {3, 3, 3, 3};
    painter.DrawNineSlice(panel, {}, {0, 0, 100, 50}, {});
    painter.DrawNineSlice(panel, {}, {0, 60, 4, 4}, {});
    painter.Finish();
    // Each panel has 16 vertices in rows of four. The inner two of a row lie where the borders end.
    EXPECT_EQ(painter.Vertices()[1].x, 3);
    EXPECT_EQ(painter.Vertices()[2].x, 97);
    // Two borders of 3 don't fit into a width of 4. They shrink to 2 each and meet in the middle.
    EXPECT_EQ(painter.Vertices()[16 + 1].x, 2);
    EXPECT_EQ(painter.Vertices()[16 + 2].x, 2);
}
