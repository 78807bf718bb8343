#include "app/startup/splash_screen.h"

#include "engine/draw/renderer.h"
#include "engine/scene/world.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "session/language.h"

void SplashScreen::Show() {
    const Object* view = ScreenFile::Load("first_view", World::SceneRoot());
    const Ref<Image> picture = view ? view->Child("picture")->Get<Image>() : nullptr;
    // The picture and the atlas are loaded in the background. The first scene waits for them.
    Pictures::LoadPictureAsync(TitlePicture(), [picture](const SpriteRef& sprite) {
        if (!picture) return;
        picture->SetSprite(sprite);
        picture->object->SetActive(true);
    });
    // FindSprite keeps the atlas loaded after the callback.
    Pictures::LoadAtlasAsync("ui", [](const AtlasRef&) { Pictures::FindSprite("ui/white"); });
    World::Step(0);
    Renderer::DrawFrame();
    Renderer::ShowFrame();
}

const char* SplashScreen::TitlePicture() {
    return Language::Saved() == eLanguage::Korean ? "titleko" : "title";
}
