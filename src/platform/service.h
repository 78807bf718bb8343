#pragma once

#include <memory>

// Holds the only object of a service, such as Service<Identity>. By default this is the local implementation.
// `main` and the tests can set another one.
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
