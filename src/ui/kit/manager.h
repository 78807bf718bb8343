#pragma once

#include <type_traits>
#include <utility>

#include "engine/scene/object.h"
#include "engine/ui/binder.h"

// The component behind a screen. It registers itself as the current one of its class; the rest of the game
// reaches it through static operations, which answer 0, false or nothing while there is none:
//
//     class MailMgr : public Manager<MailMgr> {
//     public:
//         static int SCloseMenu() { return Ask(&MailMgr::CloseMenu); }
//
// Handlers that must not run twice refuse while `loading` is above 0 (a Request raises and lowers it).
template <class T>
class Manager : public Component {
public:
    static inline T* current = nullptr;

    // The pointer isn't used before there is a T, which the sanitizer can't know.
    __attribute__((no_sanitize("vptr"))) Manager() { current = static_cast<T*>(this); }
    ~Manager() override {
        if (current == this) current = nullptr;
    }

    int loading = 0;

protected:
    template <class Result, class... Wanted, class... Given>
    static Result Ask(Result (T::*operation)(Wanted...), Given&&... values) {
        if (current) return (current->*operation)(std::forward<Given>(values)...);
        if constexpr (!std::is_void_v<Result>) return Result{};
    }
    template <class Result, class... Wanted, class... Given>
    static Result Ask(Result (T::*operation)(Wanted...) const, Given&&... values) {
        if (current) return (current->*operation)(std::forward<Given>(values)...);
        if constexpr (!std::is_void_v<Result>) return Result{};
    }
};
