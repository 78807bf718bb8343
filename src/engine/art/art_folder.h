#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

struct AtlasData;
struct Picture;

// Turns what artists edit (content/art) into pixels. The folder holds
//   palettes.xml          <palette name="rarity3" main="#4fa3ff" dark="#2b6fd0" .../>
//   shapes/....svg        drawings whose colours a palette may set, see SvgShape
//   pictures/KEY.svg      a single large picture, or KEY.xml: one <sprite> made of shapes
//   atlases/NAME.xml      many small pictures:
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
// In a series "{}" is the number, "{+500}" the number and 500, "{value}" the word of `values` (numbered from
// `from`, or 1). Without `size` a sprite has the size of its shape. A shape that can't be drawn shows as a
// checkerboard. `scale` is pixels a point.
class ArtFolder {
public:
    // Pages are kept in `cacheFolder` between starts, unless it is empty.
    explicit ArtFolder(std::string folder, std::string cacheFolder = "");
    ~ArtFolder();

    // On failure `error` names file, line and cause.
    bool LoadAtlas(std::string_view name, float scale, AtlasData& out, std::string& error);

    // Several atlases on common pages, for what is drawn together.
    bool LoadAtlases(const std::vector<std::string>& names, float scale, AtlasData& out, std::string& error);

    // KEY like "bg/forest".
    bool LoadPicture(std::string_view key, float scale, Picture& out, std::string& error);
    bool Has(std::string_view key) const;

    // One line for each shape that had to be replaced by a checkerboard since the start.
    const std::vector<std::string>& Faults() const;

private:
    class Loader;
    std::unique_ptr<Loader> loader_;
};
