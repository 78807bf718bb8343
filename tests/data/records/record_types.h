#pragma once

#include <memory>
#include <ostream>
#include <string>
#include <vector>

#include "engine/base/save_store.h"

// What the tests need of a record type without knowing it.
struct RecordType {
    std::string name;
    const FieldTable& fields;
    std::shared_ptr<void> (*make)();
    void (*save)(const void* record, std::string_view file);
    std::shared_ptr<void> (*load)(std::string_view file);  // null where there is none
};
void PrintTo(const RecordType& type, std::ostream* out);

const std::vector<RecordType>& RecordTypes();
