#pragma once
#include "Core/Event.h"
#include "Core/Record.h"

namespace SharedModel {

using Core::DateTime;
using Core::OrderedMap;
using Core::Text;
using Core::TimeSpan;

// A list of player records. "None", "empty" and "the very same list" are three different things.
template <class T>
using List = std::shared_ptr<std::vector<std::shared_ptr<T>>>;
template <class T>
List<T> MakeList() {
    return std::make_shared<std::vector<std::shared_ptr<T>>>();
}

// The records of a list; nothing where there is no list.
template <class T>
const std::vector<std::shared_ptr<T>>& Each(const List<T>& list) {
    static const std::vector<std::shared_ptr<T>> nothing;
    return list ? *list : nothing;
}
template <class T>
void Each(const List<T>&& list) = delete;  // the records would die before the loop
// The first record with the id, or null.
template <class T>
T* FindById(const List<T>& list, int id) {
    for (const std::shared_ptr<T>& record : Each(list))
        if (record->Id == id) return record.get();
    return nullptr;
}

// A large record is put together from its topics: `struct Ship : ShipRecord, ShipTopology … {}`. A topic that names its
// record in its last line reaches all of it through Self().
#define TOPIC_OF(Record)                         \
private:                                         \
    template <class Whole = struct Record>       \
    Whole& Self() {                              \
        return static_cast<Whole&>(*this);       \
    }                                            \
    template <class Whole = struct Record>       \
    const Whole& Self() const {                  \
        return static_cast<const Whole&>(*this); \
    }

// What the receiver of a changed record does with it.
ENUM(ImpactActionType, InsertOrUpdate = 0, Delete = 1)

// The base of every record that has an id and tells its watchers when it changed.
struct BaseModel {
    int Id = 0;
    std::optional<SharedModel::ImpactActionType> ImpactActionType;

    std::string ModelId() const { return std::to_string(Id); }
    int64_t ModelVersion() const { return _modelVersion; }
    // Raises ModelChanged also where the version stays the same.
    void SetModelVersion(int64_t version) const { _modelVersion = version, ModelChanged(); }
    void RaiseVersion() const { SetModelVersion(_modelVersion + 1); }

    mutable Core::Event<> ModelChanged;
    RECORD

private:
    mutable int64_t _modelVersion = 0;
};

}  // namespace SharedModel
