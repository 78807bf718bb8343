#pragma once

// The base of a class with one object at a time, which its static functions use. Some of them can also be
// called while there is no object, and do nothing then:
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
