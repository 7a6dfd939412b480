#include "Orvane2/Api/Reply.h"

#include "Core/Strings.h"
#include "SharedModel/Helpers/BrotliHelper.h"

namespace Orvane2 {

static Reply ReadNow(const std::string& text, ReadResponse read) {
    try {
        bool wasCompressed;
        const std::string json = SharedModel::BrotliHelper::DecompressToStringFromBase64String(text, wasCompressed);
        return {.Outcome = Reply::Outcome::Answered, .Response = read(json)};
    } catch (const std::exception& error) {
        constexpr size_t mostToShow = 2000;
        return {.Outcome = Reply::Outcome::Unreadable,
                .Error = std::string(error.what()) + " (in " + std::to_string(text.size()) + " bytes)",
                .Unread = Core::FromUtf16(Core::ToUtf16(text.substr(0, mostToShow)))};  // any bytes can come
    }
}

Engine::Operation<Reply> ReadReply(std::string text, ReadResponse read) {
    const size_t size = text.size();
    const auto reply = co_await Digest<Reply>(size, [text = std::move(text), read] { return ReadNow(text, read); });
    co_return reply.value();
}

}  // namespace Orvane2
