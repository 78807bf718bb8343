#pragma once

#include <memory>

// The one service of a kind. It begins with the local implementation; `main` and the tests may bring another.
template <class T>
class Service {
public:
    static T& Get() {
        if (!Current()) Current() = T::MakeLocal();
        return *Current();
    }
    static void Use(std::unique_ptr<T> service) { Current() = std::move(service); }

private:
    static std::unique_ptr<T>& Current() {
        static std::unique_ptr<T> current;
        return current;
    }
};
