#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

struct AtlasData;

// Draws the files that artists edit (content/art). The folder contains
//   palettes.xml          <palette name="rarity3" main="#4fa3ff" dark="#2b6fd0" .../>
//   shapes/....svg        drawings whose colors a palette may set, see SvgShape; "figure/mon/5" is the
//                         figure mon/5 of the folder `skeletons` beside this one
//   pictures/KEY.svg      a single large picture, or KEY.xml: one <sprite> made of shapes
//   atlases/NAME.xml      many small pictures. Those of an <atlas together="true"> appear side by side on
//                         screens, so they share one large page to save draw calls:
//
//   <atlas>
//     <sprite name="frame" shape="ui/frame" border="24 24 24 24"/>
//     <sprite name="card" shape="ui/card" palette="rarity1" size="96 96" pivot="0.5 1">
//       <layer shape="icon/sword" palette="gold" rect="16 16 64 64" opacity="0.5" mirrored="true"/>
//     </sprite>
//     <series name="wp{}" from="0" to="6" shape="sword/{}" palette="rarity{}"/>
//     <series name="{+500}" values="slash storm" shape="skill/{value}"/>
//   </atlas>
//
//   <sprite size="2048 2048" detail="0.8" finest="1.5">     shown at 0.8 of its size,
//                                                           with at most 1.5 pixels per point
//     <layer shape="bg/tree" foot="300 440" scale="1.2"/>   stands at this point, at 1.2 times its size
//     <scatter shape="bg/tuft bg/flower" count="40" rect="0 500 2048 900" scale="0.8 1.1" group="3"/>
//   </sprite>
//
// `detail` and `finest` only work in pictures/KEY.xml. With every="256" a layer that has a `foot` is
// repeated every 256 points. A scatter spreads copies of its shapes over the rectangle, here 40 groups of
// three. Each `seed` gives another arrangement. In a series "{}" is replaced by the number, "{+500}" by the
// number plus 500, "{value}" by the word of `values` (numbered from `from`, or 1), and "{Value}" by the
// same word with a capital letter. Without `size` a sprite has the size of its first shape. A shape that
// can't be drawn is shown as a checkerboard.
class ArtFolder {
public:
    // Finished pages are saved in `cacheFolder`. With "" they aren't saved.
    explicit ArtFolder(std::string folder, std::string cacheFolder = "");
    ~ArtFolder();

    // `scale` is the number of pixels per point. On failure `error` names the cause, and the file and
    // line if they are known.
    bool LoadAtlas(std::string_view name, float scale, AtlasData& out, std::string& error);

    // Draws a large picture, such as "bg/forest", as one page with one entry that fills it.
    bool LoadPicture(std::string_view key, float scale, AtlasData& out, std::string& error);
    bool Has(std::string_view key) const;  // Returns whether there is such a picture.

    // Returns a line for each error in the drawings so far, such as a missing shape or palette.
    const std::vector<std::string>& Errors() const;

private:
    class Loader;
    std::unique_ptr<Loader> loader_;
};
