/*
 * Walks a gauge through each count from 0 to 200 and measures where its fill ends relative to the
 * slash in its text.
 */
#include "ui/kit/widgets/gauge.h"

#include <cmath>

#include "engine/ui/graphics.h"
#include "tests/ui/ui_fixture.h"

namespace {

using GaugeTest = UiFixture;

// The bar's fill ends exactly behind the slash of a text such as "100 / 200", or clearly beside it.
TEST_F(GaugeTest, TheEndOfTheBarNeverLooksLikeASecondSlash) {
    Gauge& gauge = Make<Gauge>("Gauge");
    Label& text = *gauge.object->Child("label")->Get<Label>();
    const Object& fill = *gauge.object->Child("area")->Child("fill");
    int hiddenBySlash = 0;
    for (int owned = 0; owned <= 200; ++owned) {
        gauge.SetCount(owned, 200);
        const size_t slash = text.Text().find('/');
        const Rect area = text.object->WorldRect();
        // Caret positions are in the label's local units, so they are scaled before they are
        // compared with the fill's edge in the world.
        const float scale = area.width / text.object->LocalRect().width;
        const float left = area.x + (text.CaretX(slash) - text.object->LocalRect().x) * scale;
        const float right = area.x + (text.CaretX(slash + 1) - text.object->LocalRect().x) * scale;
        const float end = fill.WorldRect().Right(), distance = std::abs(end - (left + right) / 2);
        hiddenBySlash += distance < 0.5f;
        EXPECT_TRUE(distance < 0.5f || distance > (right - left) / 2 + 2) << owned;
    }
    // If no count put the end behind the slash, the first alternative above would go untested.
    EXPECT_GT(hiddenBySlash, 0);
}

}  // namespace
