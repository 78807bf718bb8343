#pragma once

#include <optional>
#include <utility>

namespace DataHandler {

// A record that may not be loaded yet. Until then it reads as its default values, so that the store can be
// read even if the server has sent only some records.
template <class T>
class Loaded {
public:
    Loaded() = default;
    Loaded(T record) : record_(std::move(record)), loaded_(true) {}
    Loaded(std::optional<T> record) : loaded_(record.has_value()) {
        if (record) record_ = std::move(*record);
    }

    explicit operator bool() const { return loaded_; }
    T* operator->() { return &record_; }
    const T* operator->() const { return &record_; }
    T& operator*() { return record_; }
    const T& operator*() const { return record_; }
    std::optional<T> Copy() const { return loaded_ ? std::optional<T>(record_) : std::nullopt; }
    void Reset() { *this = {}; }

private:
    T record_{};
    bool loaded_ = false;
};

}  // namespace DataHandler
