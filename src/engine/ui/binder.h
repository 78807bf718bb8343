#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>
#include <vector>

#include "engine/scene/object.h"

// What a widget hands to its handler, or what the scene file wrote in parentheses after its name.
using HandlerValue = std::variant<std::monostate, bool, int, float, Vec2, std::string>;
using Handler = std::function<void(const HandlerValue&)>;

// Ties a component to the objects and handlers of its scene file, once, when the file was loaded. Whatever is
// missing is reported with its path and counts as an error of that file; the pointer stays null.
//
//     void MailMgr::Bind(Binder& bind) {
//         bind.Part("popup/txtTitle", txtTitle);
//         bind.Parts("popup/rewards", rewards);              // all components of that type below
//         bind.On("BtnReadAll", this, &MailMgr::BtnReadAll);
//     }
//
// In the file: click="BtnReadAll", click="TabShop(3)", click="GameUIMgr.moveContent(906)". Without a class
// the handler is looked for on the object itself, then upward, then among the scene's components.
class Binder {
public:
    Binder(Component* component, std::vector<std::string>& problems);

    template <class T>
    void Part(std::string_view path, T*& part) {
        Object* found = Look(path);
        if constexpr (std::is_same_v<T, Object>) {
            part = found;
        } else {
            part = found ? found->Get<T>() : nullptr;
            if (found && !part) Wrong(path);
        }
    }
    template <class T>
    void Parts(std::string_view path, std::vector<T*>& parts) {
        if (Object* found = Look(path)) parts = found->All<T>();
    }

    template <class C, class Base, class Result, class... Arg>
    void On(std::string_view name, C* self, Result (Base::*handler)(Arg...)) {
        static_assert(sizeof...(Arg) <= 1, "a handler takes one value at most");
        Add(name, [self, handler](const HandlerValue& value) { Call(self, handler, value); });
    }

private:
    template <class C, class Base, class Result>
    static void Call(C* self, Result (Base::*handler)(), const HandlerValue&) {
        (self->*handler)();
    }
    template <class C, class Base, class Result, class Arg>
    static void Call(C* self, Result (Base::*handler)(Arg), const HandlerValue& value) {
        using Plain = std::decay_t<Arg>;
        if (auto* exact = std::get_if<Plain>(&value)) {
            (self->*handler)(*exact);
        } else if constexpr (std::is_arithmetic_v<Plain>) {
            (self->*handler)(static_cast<Plain>(Number(value)));
        } else {
            (self->*handler)(Plain{});
        }
    }
    static double Number(const HandlerValue& value);
    Object* Look(std::string_view path);
    void Wrong(std::string_view path);
    void Add(std::string_view name, Handler handler);

    Component* component_;
    std::vector<std::string>& problems_;
};
