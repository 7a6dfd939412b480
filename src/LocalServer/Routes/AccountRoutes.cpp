#include <fmt/format.h>

#include <filesystem>
#include <mutex>

#include "Core/Cipher.h"
#include "Core/Codec.h"
#include "Core/Strings.h"
#include "LocalServer/Newcomers.h"
#include "LocalServer/Routes.h"
#include "LocalServer/Tokens.h"
#include "LocalServer/Turnstile.h"
#include "SharedModel/Apis/AccountMessages.h"
#include "SharedModel/Apis/UserMessages.h"

namespace LocalServer {

static constexpr size_t MostAccounts = 5;

// One address, however it was typed.
static std::string AddressOf(const Text& email) { return Core::Lower(Core::Trim(email.Value())); }

// What can be read in one line, and be written to.
static void RequireAddress(std::string_view address) {
    constexpr size_t longest = 254;
    const size_t at = address.find('@');
    const bool isPlain = std::ranges::all_of(address, [](char c) { return c > ' ' && c < 127; });
    Require(isPlain && at > 0 && at < address.size() - 1 && address.size() <= longest, "This is no e-mail address.");
}

static Person* PersonOf(const Realm& realm, const Text& email) {
    const std::string address = AddressOf(email);
    for (const auto& [id, person] : realm.Persons.All())
        if (person->Email == address) return person.get();
    return nullptr;
}

static Person* PersonOf(const Realm& realm, int userId) {
    for (const auto& [id, person] : realm.Persons.All())
        if (std::ranges::count(person->UserIds, userId)) return person.get();
    return nullptr;
}

static Person& AddPerson(Realm& realm, const Text& email) {
    auto person = std::make_shared<Person>();
    person->Email = AddressOf(email);
    return realm.Persons.Add(person);
}

// Until its owner has shown up, a place is kept for them: somebody else may have registered the address.
static void Link(Person& person, Player& player) {
    const size_t places = person.IsVerified ? MostAccounts : MostAccounts - 1;
    Require(person.UserIds.size() < places, "This address has all accounts that it can have.");
    player.Realm().Persons.Touch(person).UserIds.push_back(player.Id());
    ORVUser& user = player.Touch(player.User());
    user.TenvoId = std::to_string(person.Id);
    user.Email = person.Email;
}

// Each with a token, so that the player can go on with any of them.
static void ListAccounts(Realm& realm, const Person& person, TenvoLoginResponse& response) {
    response.TenvoId = std::to_string(person.Id);
    for (const int userId : person.UserIds) {
        const ORVUser& user = realm.PlayerOf(userId).User();
        auto account = std::make_shared<LoginUserInfo>();
        account->UserId = userId;
        account->Jwt = NewToken(realm, userId);
        account->Username = user.UserName;
        account->ShipDesignId = user.CurrentShipDesignId.value_or(0);
        account->ProfileFilename = user.ProfileImageUrl;
        response.TenvoUsers.push_back(account);
    }
}

// ---- Guesses ----

// Wrong codes or passwords for an e-mail address, by whoever gives them, so that nobody locks the owner out.
class Guesses {
public:
    void Check(const std::string& address, const std::string& who, std::string_view refusal,
               const std::function<bool()>& isRight) {
        constexpr int mostInAnHour = 10;
        const DateTime now = Core::Clock::UtcNow();
        std::erase_if(_wrong, [&](const auto& entry) { return entry.second.Begin.AddHours(1) < now; });
        Series& own = _wrong.try_emplace({address, who}, now).first->second;
        Require(own.Count < mostInAnHour, "Too many wrong answers. Please try again in an hour.");
        if (isRight()) return;
        ++own.Count;
        throw Refusal(refusal);
    }

private:
    struct Series {
        explicit Series(DateTime begin) : Begin(begin) {}
        DateTime Begin;
        int Count = 0;
    };
    std::map<std::pair<std::string, std::string>, Series> _wrong;
};

// ---- Codes ----

struct SentCode {
    std::string Address, Hash;
    DateTime SentAt;
};
using SentCodes = std::vector<SentCode>;
static constexpr double MinutesOfCodes = 10;

static void ForgetOldCodes(SentCodes& codes) {
    const DateTime oldest = Core::Clock::UtcNow().AddMinutes(-MinutesOfCodes);
    std::erase_if(codes, [&](const SentCode& code) { return code.SentAt < oldest; });
}

// People read them to each other, so no two signs look alike.
static constexpr std::string_view SignsOfCodes = "0123456789ACEFHJKMNPRTVWXY";

static std::string NewCode() {
    std::string code = Core::SecretBytes(8);
    for (char& sign : code) sign = SignsOfCodes[static_cast<unsigned char>(sign) % SignsOfCodes.size()];
    return code;
}

// However it was typed: what looks like one of its signs is taken for it, and nothing between them counts.
static std::string CodeFrom(const Text& typed) {
    constexpr std::string_view others = "ODQILZSGBU", meant = "000112568V";
    std::string code = Core::Upper(typed.Value());
    for (char& sign : code)
        if (const size_t place = others.find(sign); place != others.npos) sign = meant[place];
    std::erase_if(code, [](char sign) { return SignsOfCodes.find(sign) == SignsOfCodes.npos; });
    return code;
}

static void SendCode(SentCodes& codes, const Text& email, const std::string& guest) {
    constexpr size_t mostOfOneAddress = 5, most = 1000;
    static Turnstile post(mostOfOneAddress, most, MinutesOfCodes);
    const std::string address = AddressOf(email);
    RequireAddress(address);
    ForgetOldCodes(codes);
    const DateTime now = Core::Clock::UtcNow();
    // Whoever asks again at once has not heard our answer, or went back by mistake. The code that is on its way holds.
    for (const SentCode& sent : codes)
        if (sent.Address == address && now < sent.SentAt.AddMinutes(1)) return;
    post.Pass(guest, "Too many codes are on their way. Please try again in ten minutes.");
    const std::string code = NewCode();
    codes.push_back({address, HashOf(code), now});
    // No mail leaves this machine.
    fmt::print("The code for {} is {}.\n", address, code);
    std::fflush(stdout);
}

// It works once, and from anywhere: a phone may have changed its network since it asked.
static void RequireCode(SentCodes& codes, Guesses& guesses, const Call& call, const EmailCodeRequestBase& request) {
    constexpr const char* refusal = "This code is wrong or too old.";
    const std::string address = AddressOf(request.Email), hash = HashOf(CodeFrom(request.Code));
    ForgetOldCodes(codes);
    Require(std::ranges::count(codes, address, &SentCode::Address), refusal);
    // Others behind the same address on the internet, as in a school, guess for themselves.
    guesses.Check(address, call.UserId ? std::to_string(call.UserId) : call.Guest, refusal, [&] {
        return std::erase_if(codes, [&](const SentCode& code) { return code.Address == address && code.Hash == hash; });
    });
}

static void SignOut(Call& call, int userId) {
    SignOutEverywhere(call.Realm, userId);
    call.Later([&connections = call.Connections, userId] { connections.SignOut(userId); });
}

// The owner of the address has shown up, and keeps its accounts. Whoever has registered it may have been somebody else,
// who comes in neither by the password nor by a device any more.
static void Verify(Call& call, Person& person) {
    if (person.IsVerified) return;
    call.Realm.Persons.Touch(person).IsVerified = true;
    person.PasswordHash = nullptr;
    for (const int userId : person.UserIds)
        if (userId != call.UserId) SignOut(call, userId);
}

static void ServeCodes(Router& router) {
    const auto guesses = std::make_shared<Guesses>();
    const auto codes = std::make_shared<SentCodes>();
    router.Serve<PreEmailCodeLoginRequest>(
        [codes](Call& call, const auto& request, auto&) { SendCode(*codes, request.Email, call.Guest); },
        {.IsOpen = true});
    router.Serve<EmailCodeLoginRequest>(
        [codes, guesses](Call& call, const auto& request, auto& response) {
            RequireCode(*codes, *guesses, call, request);
            Person& person = Found(PersonOf(call.Realm, request.Email), "No account belongs to this address.");
            Verify(call, person);
            ListAccounts(call.Realm, person, response);
        },
        {.IsOpen = true});
    router.Serve<EmailCodeBindRequest>([codes, guesses](Call& call, const auto& request, auto& response) {
        RequireCode(*codes, *guesses, call, request);
        Require(!PersonOf(call.Realm, call.UserId), "This account has an address already.");
        Person* person = PersonOf(call.Realm, request.Email);
        if (!person) person = &AddPerson(call.Realm, request.Email);
        Verify(call, *person);
        Link(*person, call.Me());
        response.TenvoId = call.Me().User().TenvoId;
    });
}

// ---- Passwords. They arrive as digests, which are as good as the passwords themselves ----

// Another thread does the slow part, and keeps it for the second call.
static std::string PasswordHashOf(const Text& digest, const std::string& salt) {
    static std::mutex mutex;
    static std::map<std::string, std::string> done;  // by what was hashed
    const std::string key = HashOf(salt + digest.Value());
    const std::scoped_lock lock(mutex);
    if (const auto hash = done.extract(key)) return hash.mapped();
    throw Engine::HttpServer::SlowWork{[key, salt, digest] {
        constexpr size_t most = 1000;  // those of requests that were refused meanwhile
        const std::string hash = salt + "$" + Core::Base64Encode(Core::SlowHash(digest.Value(), salt));
        const std::scoped_lock lock(mutex);
        if (done.size() >= most) done.clear();
        done[key] = hash;
    }};
}

static bool IsPassword(const Person& person, const Text& digest) {
    const std::string& hash = person.PasswordHash.Value();
    return !hash.empty() && hash == PasswordHashOf(digest, hash.substr(0, hash.find('$')));
}

static void ServePasswords(Router& router) {
    const auto guesses = std::make_shared<Guesses>();
    router.Serve<CreateTenvoIdAndBindGameAccountToTenvoIdByEmailRequest>(
        [](Call& call, const auto& request, auto& response) {
            Require(!PersonOf(call.Realm, call.UserId), "This account has an address already.");
            Require(!PersonOf(call.Realm, request.Email), "This address is taken.");
            RequireAddress(AddressOf(request.Email));
            static const std::string secret = Core::SecretBytes(16);  // the second call needs the same salt
            const std::string hash = PasswordHashOf(request.Md5Password, HashOf(secret + AddressOf(request.Email)));
            Person& person = AddPerson(call.Realm, request.Email);
            person.PasswordHash = hash;
            Link(person, call.Me());
            response.TenvoId = call.Me().User().TenvoId;
        });
    router.Serve<TenvoIdEmailLoginRequest>(
        [guesses](Call& call, const auto& request, auto& response) {
            constexpr const char* refusal = "The address or the password is wrong.";
            const Person* const person = PersonOf(call.Realm, request.Email);
            Require(person, refusal);
            // Passwords are shorter than codes, so all strangers together have few guesses, from wherever they come.
            // The owner's devices have their own, and the owner comes in by a code on any other.
            const Device* const device = FindDevice(call.Realm, request.UserDeviceInfo->DeviceKey);
            const bool isOwn = device && std::ranges::count(person->UserIds, device->UserId);
            guesses->Check(person->Email.Value(), isOwn ? std::to_string(device->Id) : "a stranger", refusal,
                           [&] { return IsPassword(*person, request.Md5Password); });
            ListAccounts(call.Realm, *person, response);
        },
        {.IsOpen = true});
    router.Serve<DoesEmailExistRequest>([](Call& call, const auto& request, auto& response) {
        response.IsAvailable = !PersonOf(call.Realm, request.Email);
    });
}

// Others may still have the account in their lists, so it stays, without a name and without anybody who could use it.
static void Delete(Call& call, const DeleteAccountRequest& request, const std::string& portraits) {
    Require(request.Confirm.Value() == "Confirm", "Please confirm that your account shall go.");
    ORVUser& user = call.Touch(call.Me().User());
    Require(!user.AllianceId, "Please leave your fleet first.");
    if (Person* const person = PersonOf(call.Realm, call.UserId)) {
        std::erase(call.Realm.Persons.Touch(*person).UserIds, call.UserId);
        if (person->UserIds.empty()) call.Realm.Persons.Remove(*person);
    }
    SignOut(call, call.UserId);
    if (const std::string picture = user.ProfileImageUrl.Value(); !picture.empty())
        call.Later([file = portraits + "/" + picture] { std::filesystem::remove(file); });
    user.UserName = "Nobody";
    user.UserNameSequence = {};
    user.Email = user.TenvoId = nullptr;
    user.ProfileImageUrl = "";
}

// ---- One person, several accounts ----

void ServeAccounts(Router& router, const std::string& ashore, const std::string& portraits) {
    ServeCodes(router);
    ServePasswords(router);
    router.Serve<GetTenvoIdLinkedAccountsIdRequest>([](Call& call, const auto&, auto& response) {
        if (const Person* const person = PersonOf(call.Realm, call.UserId)) ListAccounts(call.Realm, *person, response);
    });
    // From now on the device signs in as this player.
    router.Serve<ChooseFromPlatformUserIdRequest>([](Call& call, const auto& request, auto&) {
        SignIn& chosen =
            Found(SignInOf(call.Realm, request.SelectedJwt.Value()), "This account has to be signed in again.");
        const Device& device = SetDevice(call.Realm, request.UserDeviceInfo->DeviceKey, chosen.UserId);
        call.Realm.SignIns.Touch(chosen).DeviceId = device.Id;
    });
    router.Serve<CreateGameAccountAndLinkToSameTenvoIdRequest>([ashore](Call& call, const auto&, auto& response) {
        Person& person = Found(PersonOf(call.Realm, call.UserId), "This account has no address yet.");
        Player& player = Welcome(call, ashore);
        Link(person, player);
        response.Jwt = NewToken(call.Realm, player.Id());
        response.UserType = player.User().UserType;
        response.LastLoginDate = response.ServerDateTime = Core::Clock::UtcNow();
    });
    router.Serve<DeleteAccountRequest>(
        [portraits](Call& call, const auto& request, auto&) { Delete(call, request, portraits); });
    // Whoever knows the key of a device has it in their hands. It may have been given to another account just now.
    router.Serve<UnlinkCurrentDeviceRequest>([](Call& call, const auto& request, auto&) {
        Device* const device = FindDevice(call.Realm, request.DeviceKeyToUnlink);
        if (!device) return;  // it is out already
        call.SignOutDevice(device->Id);
        RemoveDevice(call.Realm, *device);
    });
}

}  // namespace LocalServer
