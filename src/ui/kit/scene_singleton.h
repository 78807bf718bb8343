#pragma once

// The base of a class with one object at a time. Its static functions use this object, and do nothing without
// it:
//
//     void Fade::Out(float seconds) {
//         if (Fade* fade = Current()) fade->Begin(…);
//     }
template <class T>
class SceneSingleton {
public:
    static T* Current() { return static_cast<T*>(current_); }

protected:
    SceneSingleton() { current_ = this; }
    ~SceneSingleton() {
        if (current_ == this) current_ = nullptr;
    }

private:
    static inline SceneSingleton* current_ = nullptr;
};
