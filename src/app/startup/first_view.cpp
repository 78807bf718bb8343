/*
 * Loads the first view, asks for its picture and the "ui" atlas, then draws and shows one frame
 * itself without waiting for either.
 */
#include "app/startup/first_view.h"

#include "engine/draw/graphics.h"
#include "engine/scene/world.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "session/language.h"

void FirstView::Show() {
    const Object* view = ScreenFile::Load("first_view", World::Root());
    const Ref<Image> picture = view ? view->Child("picture")->Get<Image>() : nullptr;
    // Drawn beside the frames; the first scene waits for both.
    Pictures::AskPicture(Picture(), [picture](const SpriteRef& drawn) {
        // The view may have failed to load, or be gone by the time its picture is drawn.
        if (!picture) return;
        picture->SetSprite(drawn);
        picture->object->SetActive(true);
    });
    Pictures::AskAtlas("ui", [](const AtlasRef&) { Pictures::Named("ui/white"); });  // which keeps it
    World::Step(0);
    Graphics::DrawFrame();
    Graphics::ShowFrame();
}

const char* FirstView::Picture() {
    return Language::Saved() == eLanguage::Korean ? "titleko" : "title";
}
