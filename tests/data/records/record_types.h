#pragma once

#include <memory>
#include <ostream>
#include <string>
#include <vector>

#include "engine/base/fields.h"

// Describes a record type, so that one test can handle all of them.
struct RecordType {
    std::string name;
    const FieldTable& fields;
    std::shared_ptr<void> (*make)();
};
inline void PrintTo(const RecordType& type, std::ostream* out) {
    *out << type.name;
}

// Every record of src/data/records/, in groups that are compiled in parallel.
std::vector<RecordType> AccountRecords();
std::vector<RecordType> GrowthRecords();
std::vector<RecordType> ModeRecords();

#define RECORD(T)                                                                          \
    RecordType {                                                                           \
        #T, FieldsOf<T>(), []() -> std::shared_ptr<void> { return std::make_shared<T>(); } \
    }
