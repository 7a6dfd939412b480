#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

#include "Core/DateTime.h"
#include "Core/Errors.h"
#include "Core/Text.h"

// JSON goes straight from the text into the records and back; there is no document tree. Record.h tells which member
// takes which key.
namespace Core {

class RecordType;
struct ValueType;

// What is wrong with a JSON text and where: "Rooms.12.RoomName: expected a text (at byte 1234)".
class JsonError : public FormatError {
public:
    JsonError(std::string message, std::string path, int64_t byte)
        : FormatError((path.empty() ? "" : path + ": ") + message +
                      (byte < 0 ? "" : " (at byte " + std::to_string(byte) + ")")),
          Message(std::move(message)),
          Path(std::move(path)),
          Byte(byte) {}
    // The same error, seen from the object that holds the member.
    JsonError Within(std::string_view member) const {
        return JsonError(Message, std::string(member) + (Path.empty() ? "" : "." + Path), Byte);
    }

    std::string Message, Path;
    int64_t Byte;  // -1 where it is not known
};

// Reads one text from front to back. A `Read…` operation takes the value at hand; a value that nobody takes is skipped.
class JsonReader {
public:
    explicit JsonReader(std::string_view text);
    ~JsonReader();
    JsonReader(const JsonReader&) = delete;

    // Takes a null; false, and nothing taken, where another value stands.
    bool ReadNull();
    bool ReadBool();
    int ReadInt32();
    int64_t ReadInt64();
    double ReadDouble();
    std::string ReadText();
    void ReadText(Text& text);
    DateTime ReadDate();
    void ReadRecord(const RecordType& type, void* record);
    // Calls member(key) for each member of an object; the key lives during the call.
    template <class Member>
    void ReadObject(Member&& member) {
        ReadObject(
            [](void* context, std::string_view key) { (*static_cast<std::remove_reference_t<Member>*>(context))(key); },
            &member);
    }
    // Calls element() for each element of a list.
    template <class Element>
    void ReadList(Element&& element) {
        ReadList([](void* context) { (*static_cast<std::remove_reference_t<Element>*>(context))(); },
                 const_cast<void*>(static_cast<const void*>(&element)));
    }
    // What stands at hand, without taking it: one of { [ " t (true or false) n (null) 0 (a number).
    char Peek();
    // The number, text or word at hand as it is written, without taking it.
    std::string_view Token();
    // The rest of the text must be white space.
    void End();
    [[noreturn]] void Fail(std::string_view message);

    // For readers of richer texts, such as template files: whatever they need on the way.
    void* Context = nullptr;
    bool IsStrict = false;  // an unknown member is an error

private:
    struct State;
    void ReadObject(void (*member)(void*, std::string_view), void* context);
    void ReadList(void (*element)(void*), void* context);
    void ReadMember(const ValueType& type, void* value);

    std::unique_ptr<State> _state;
};

// Writes a text without spaces. Commas set themselves.
class JsonWriter {
public:
    enum Options { Plain = 0, WithNulls = 1, WithoutSecrets = 2, LongDates = 4 };

    explicit JsonWriter(int options = Plain) : _options(options) {}

    void BeginObject() { Out += '{'; }
    void EndObject() { Out += '}'; }
    void BeginList() { Out += '['; }
    void EndList() { Out += ']'; }
    // Before each element of a list.
    void Element() {
        if (Out.back() != '[') Out += ',';
    }
    void Key(std::string_view key);
    void WriteNull() { Out += "null"; }
    void Write(bool value) { Out += value ? "true" : "false"; }
    void Write(int value) { Write(static_cast<int64_t>(value)); }
    void Write(int64_t value);
    void Write(double value);
    void Write(float value);
    void Write(std::string_view value);
    void Write(const char* value) { Write(std::string_view(value)); }
    void Write(DateTime value);
    void WriteRecord(const RecordType& type, const void* record);

    std::string Out;

private:
    int _options;
};

}  // namespace Core
