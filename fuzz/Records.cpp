// What the game and the server read of each other and of the designs: records, costs, conditions, dates, and the forms
// in which all of it travels.
#include "Core/Codec.h"
#include "Core/Files.h"
#include "Core/Format.h"
#include "Core/Log.h"
#include "Core/Numbers.h"
#include "Core/Strings.h"
#include "Core/Xml.h"
#include "Fuzz.h"
#include "LocalServer/Query.h"
#include "SharedModel/GameLogic/GamePlayer.h"
#include "SharedModel/Helpers/BattleFile.h"
#include "SharedModel/Helpers/BrotliHelper.h"
#include "SharedModel/Helpers/ExpressionHelper.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/World.h"

using namespace SharedModel;
using Fuzz::Input, Fuzz::Promise, Fuzz::Reads;

static std::shared_ptr<ORVUser> somebody;

static const Core::RecordType& AnyType(Input& input) {
    static const auto types = [] {
        auto all = Core::RecordType::All();
        std::erase_if(all, [](const auto* type) { return !type->Traits().Make(); });
        std::ranges::sort(all, {}, [](const auto* type) { return type->Name(); });
        return all;
    }();
    return *types[input.ConsumeIntegralInRange<size_t>(0, types.size() - 1)];
}

// What was written can be read, and is written alike from then on.
static void ReadRecord(const Core::RecordType& type, const std::string& text) {
    const auto writtenAgain = [&](const std::string& json) {
        const Core::RecordTimeScope oneTime;
        const std::shared_ptr<void> record = type.Traits().Make(), copy = type.Traits().Make();
        Core::JsonReader reader(json);
        reader.ReadRecord(type, record.get());
        reader.End();
        Core::CopyRecord(type, copy.get(), record.get());
        return Core::WriteJson(type, record.get());
    };
    std::string once;
    if (!Reads([&] { once = writtenAgain(text); })) return;
    const std::string twice = writtenAgain(once);
    Promise(writtenAgain(twice) == twice, "A record changes each time", once + "\n" + twice);
}

static void ReadCondition(const std::string& text) {
    const auto valueOf = [](const Expression::Word& word) {
        return word.Id % 5 ? std::optional<double>(word.Id) : std::nullopt;
    };
    Reads([&] { Expression::Parse(text)->GetResult(valueOf); });
    Reads([&] { Expression::ParseNumber(text)->GetNumber(valueOf); });
    ExpressionHelper::TryEvaluateExpression(*somebody, text);
    Reads([&] { somebody->Ship->CheckRequirementString(text); });
    Reads([&] { ExpressionHelper::ParseRequirementData(text); });
    Reads([&] { ExpressionHelper::GetCurrencyFromString(text); });
    Reads([&] { ExpressionHelper::GetMixedConditionFromString(text); });
}

static void ReadCost(const std::string& text) {
    Reads([&] { ParseObject::MultipleParse(text); });
    ParseObject cost;
    if (!Reads([&] { cost = ParseObject::Parse(text); })) return;
    const std::string once = cost.ToParseString(true), twice = ParseObject::Parse(once).ToParseString(true);
    Promise(once == twice, "A cost changes", once + "\n" + twice);
    cost.GetAllCostRewards();
    cost.ToString();
}

static void ReadBytes(const std::string& text) {
    constexpr size_t most = 1 << 20;
    bool isCompressed;
    Promise(Core::Base64Decode(Core::Base64Encode(text)) == text, "Base64 changes bytes", text);
    Promise(Core::PercentDecode(Core::PercentEncode(text)) == text, "An address changes a text", text);
    Core::PercentDecode(text);
    Core::TextFromBytes(text);
    Reads([&] { Core::Base64Decode(text); });
    Reads([&] { Core::BrotliDecompress(text, most); });
    Reads([&] { BrotliHelper::DecompressToStringFromBase64String(text, isCompressed); });
    Reads([&] { BrotliHelper::DecompressToStringFromBase64String(Core::Base64Encode(text), isCompressed); });
}

static void ReadDate(Input& input) {
    const int months = input.ConsumeIntegral<int>();
    const std::string text = input.ConsumeRemainingBytesAsString();
    const std::optional<Core::DateTime> date = Core::DateTime::TryParseIso(text);
    Core::DateTime::TryParse(text, "yyyy-MM-dd HH:mm:ss", Core::DateKind::Utc);
    if (!date) return;
    Promise(Core::DateTime::TryParseIso(date->ToIso(true)) == date, "A date changes", text);
    date->AddMonths(months).ToString(text);
    date->ToLocal(), date->ToUtc();
}

static void ReadNumbers(Input& input) {
    const int64_t whole = input.ConsumeIntegral<int64_t>();
    const double number = input.ConsumeFloatingPoint<double>();
    const std::string text = input.ConsumeRemainingBytesAsString();
    Core::TryParseDouble(text), Core::TryParseInt(text), Core::TryParseInt64(text);
    Core::FormatText(text, whole, number, text);
    Reads([&] { Core::FormatNumber(number, text); });
    Reads([&] { Core::FormatNumber(whole, text); });
}

static void CutText(Input& input) {
    const size_t most = input.ConsumeIntegralInRange(0, 20);
    const std::string text = input.ConsumeRemainingBytesAsString();
    Promise(Core::Utf16Length(Core::CutToUtf16Length(text, most)) <= most, "A cut is too long", text);
    const std::string sound = Core::FromUtf16(Core::ToUtf16(text));
    Promise(Core::FromUtf16(Core::ToUtf16(sound)) == sound, "UTF-16 changes a text", text);
    Core::ReplaceAll(text, text.substr(0, 2), "x");
}

static void ReadBattle(Input& input) {
    const std::string details = "[" + Fuzz::RecordWriter(input).Write(BattleShipDetail::Type()) + "]";
    Reads(
        [&] { BattleFile::Write(BattleFile::Read(BrotliHelper::CompressToBase64String(details), Core::DateTime())); });
}

extern "C" int LLVMFuzzerInitialize(int*, char***) {
    Core::SetLogSink([](Core::LogLevel, std::string_view) {});
    LoadWorld("content/designs");
    somebody = Core::FromJson<ORVUser>(Core::ReadFile("content/accounts/admiral.json"));
    somebody->Ship->User = somebody.get();
    return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    Input input(data, size);
    const auto text = [&] { return input.ConsumeRemainingBytesAsString(); };
    switch (input.ConsumeIntegralInRange(0, 10)) {
        case 0: ReadCondition(text()); break;
        case 1: ReadCost(text()); break;
        case 2: ReadBytes(text()); break;
        case 3: ReadDate(input); break;
        case 4: ReadNumbers(input); break;
        case 5: CutText(input); break;
        case 6: ReadBattle(input); break;
        default: {
            const Core::RecordType& type = AnyType(input);
            const int form = input.ConsumeIntegralInRange(0, 3);
            std::string json = form ? text() : Fuzz::RecordWriter(input).Write(type);
            if (form == 1 && !Reads([&] { json = Core::XmlToJson(type, json, "a"); })) break;
            if (form == 2 && !Reads([&] { json = LocalServer::JsonFromQuery(type, json); })) break;
            ReadRecord(type, json);
        }
    }
    return 0;
}
