#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/draw/sprite.h"
#include "engine/scene/object.h"
#include "engine/ui/handlers.h"

// Connects a component to the objects and handlers that its scene file names, once, when its object has been
// built. A missing part is reported with its path and counts as an error of that file; its pointer stays
// null.
//
//     void MailScreen::Bind(Binder& bind) {
//         bind.Part("popup/titleText", title);
//         bind.Part("rightTop/Banner/[1]", second);  // a child by its index; [-1] is the last
//         bind.Parts("popup/rewards", rewards);      // all components of this type there and below
//         bind.Value("pace", pace);                  // set.pace="80"
//         bind.On("ClaimAll", this, &MailScreen::ClaimAll);
//         bind.Event("move", move);                  // set.move="BattleManager.Steer"
//     }
//
// The file calls handlers by click="ClaimAll", click="TapSlot(3)" or click="Hud.Leave". The handler is
// searched on the object itself, then on its parents, then among all components.
//
// A part may also be named in the file: set.row="rows/MailRow". Such a path begins below the component's
// object or below any object above it. It may also name a template; then the component gets a hidden copy of
// it below its object.
class Binder {
public:
    Binder(Component* component, std::vector<std::string>& problems);

    template <class T>
    void Part(std::string_view path, T*& part) {
        part = GetPart<T>(FindObject(path), path);
    }
    template <class T>
    void Parts(std::string_view path, std::vector<T*>& parts) {
        if (Object* found = FindObject(path)) parts = found->GetAll<T>();
    }

    // Reads the value that the file sets by set.NAME. Without it the variable keeps its value. The values of
    // a list are separated by commas.
    template <class T>
    void Value(std::string_view name, T& value) {
        const std::string* text = FindSetting(name);
        if (!text) return;
        T read{};
        if (Read(*text, read))
            value = std::move(read);
        else
            ReportUnreadable(name, *text);
    }

    template <class C, class Base, class Result, class... Arg>
    void On(std::string_view name, C* self, Result (Base::*handler)(Arg...)) {
        static_assert(sizeof...(Arg) <= 1, "a handler takes one value at most");
        On(name, [self, handler](const HandlerValue& value) { Call(self, handler, value); });
    }
    void On(std::string_view name, Handler handler);

    // Sets a callback of the component to the handler that the file names by set.NAME.
    template <class... Arg>
    void Event(std::string_view name, std::function<void(Arg...)>& event) {
        static_assert(sizeof...(Arg) <= 1, "a handler takes one value at most");
        ConnectLater(name, [&event](Handler handler) {
            event = [handler = std::move(handler)](Arg... value) { handler(HandlerValue(value...)); };
        });
    }

    // For the loader: PendingEventCount counts the events that aren't connected yet. Once all components are
    // bound, ConnectEvents connects those from the index `firstPending` on.
    static size_t PendingEventCount();
    static void ConnectEvents(size_t firstPending, std::vector<std::string>& problems);

private:
    template <class C, class Base, class Result>
    static void Call(C* self, Result (Base::*handler)(), const HandlerValue&) {
        (self->*handler)();
    }
    template <class C, class Base, class Result, class Arg>
    static void Call(C* self, Result (Base::*handler)(Arg), const HandlerValue& value) {
        using Plain = std::decay_t<Arg>;
        if constexpr (std::is_enum_v<Plain>) {
            (self->*handler)(static_cast<Plain>(int(ToNumber(value))));
        } else if constexpr (std::is_arithmetic_v<Plain>) {
            (self->*handler)(static_cast<Plain>(ToNumber(value)));
        } else {
            auto* exact = std::get_if<Plain>(&value);
            (self->*handler)(exact ? *exact : Plain{});
        }
    }
    static double ToNumber(const HandlerValue& value);

    template <class T>
    T* GetPart(Object* found, std::string_view path) {
        if constexpr (std::is_same_v<T, Object>) {
            return found;
        } else {
            T* part = found ? found->Get<T>() : nullptr;
            if (found && !part) ReportWrongType(path);
            return part;
        }
    }

    static bool Read(const std::string& text, bool& out);
    static bool Read(const std::string& text, int& out);
    static bool Read(const std::string& text, float& out);
    static bool Read(const std::string& text, std::string& out);
    static bool Read(const std::string& text, Vec2& out);
    static bool Read(const std::string& text, Color& out);
    static bool Read(const std::string& text, SpriteRef& out);
    template <class T>
    static bool Read(const std::string& text, std::vector<T>& out) {
        for (const std::string& item : SplitList(text))
            if (out.emplace_back(); !Read(item, out.back())) return false;
        return true;
    }
    template <class T>
        requires std::is_enum_v<T>
    static bool Read(const std::string& text, T& out) {
        int number = 0;
        if (!Read(text, number)) return false;
        out = static_cast<T>(number);
        return true;
    }
    static std::vector<std::string> SplitList(const std::string& text);

    // Returns the text of set.NAME or null, and marks the setting as used.
    const std::string* FindSetting(std::string_view name) const;
    // Finds a part by its path below the component's object, or by the path that the file sets in its place.
    // If the file names a template instead, makes a hidden copy of it. Reports a missing object and returns
    // null.
    Object* FindObject(std::string_view path);
    void ConnectLater(std::string_view name, std::function<void(Handler)> connect);
    void ReportWrongType(std::string_view path);
    void ReportUnreadable(std::string_view name, const std::string& text);

    Component* component_;
    std::vector<std::string>& problems_;
};
