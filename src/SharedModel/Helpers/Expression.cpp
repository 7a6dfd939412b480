/*
 * Turns the text of a condition or a calculation into a tree and works out what the tree is worth.
 * Keep lowers the text, has the Tokeniser cut it up and the Reader build the tree, and holds that
 * tree for the thread, so that later calls with the same text skip the reading. Evaluate walks the
 * tree afresh for each question and asks the caller's function for the words it meets. Tokens view
 * the lowered text, which must outlive the reading, while the tree owns its strings. A text that
 * cannot be read leaves as a ParseException.
 */
#include "SharedModel/Helpers/Expression.h"

#include <array>
#include <cmath>
#include <span>
#include <unordered_map>

#include "Core/Numbers.h"
#include "Core/Random.h"
#include "Core/Strings.h"
#include "SharedModel/Helpers/DateTimeHelper.h"

// A text becomes a row of tokens, and brackets know where they end. The reader takes a stretch of tokens, splits it at
// the operator that binds loosest among those outside of brackets, and reads each piece in the same way. So a chain of
// any length costs no depth, and depth is bounded.
namespace SharedModel {

using Kind = Expression::Kind;
using Node = Expression::Node;

// A missing parameter is 0.
struct Expression::Parameters {
    // Three is the most that a function here reads, and an index must stay below that. Evaluate
    // drops values beyond the third.
    std::array<double, 3> Values{};
    // How many were given, at most three. It lets random and inverselerp tell a parameter that is
    // missing from one that is 0.
    size_t Count = 0;
    double operator[](size_t i) const { return Values[i]; }
};
using Parameters = Expression::Parameters;

struct NamedFunction {
    std::string_view Name;
    // A plain pointer, so an entry must be a lambda without captures. Nodes of the tree hold this
    // same pointer.
    double (*Call)(const Parameters&);
};
// Names stand in lower case, since Keep lowers a text before it is cut up. A function is also
// called when its name stands without brackets, then with all parameters at 0.
static constexpr NamedFunction functions[] = {
    {"floor", [](const Parameters& p) { return std::floor(p[0]); }},
    {"ceiling", [](const Parameters& p) { return std::ceil(p[0]); }},
    {"round", [](const Parameters& p) { return Core::RoundHalfEven(p[0]); }},
    {"min", [](const Parameters& p) { return std::fmin(p[0], p[1]); }},
    {"max", [](const Parameters& p) { return std::fmax(p[0], p[1]); }},
    {"exp", [](const Parameters& p) { return std::exp(p[0]); }},
    {"ln", [](const Parameters& p) { return std::log(p[0]); }},
    {"log10", [](const Parameters& p) { return std::log10(p[0]); }},
    {"sqrt", [](const Parameters& p) { return std::sqrt(p[0]); }},
    {"pow", [](const Parameters& p) { return std::pow(p[0], p[1]); }},
    {"mod", [](const Parameters& p) { return std::fmod(p[0], p[1]); }},
    {"lerp", [](const Parameters& p) { return p[0] + (p[1] - p[0]) * p[2]; }},
    {"inverselerp",
     [](const Parameters& p) {
         if (p.Count < 3) throw Core::ArgumentError("InverseLerp need 3 parameters.");
         // The parameters are start, end and value: inverselerp(10, 20, 15) is 5 / 10 = 0.5.
         // Values outside of the range are cut to 0 or 1 before anything is divided.
         if (p[2] < p[0]) return 0.0;
         return p[1] < p[2] ? 1.0 : (p[2] - p[0]) / (p[1] - p[0]);
     }},
    {"random",
     [](const Parameters& p) {
         const double r = Core::Random::Any().NextDouble();
         // random(5) is r * 5 and random(2, 6) is 2 + r * 4. The tree keeps the call and not its
         // value, so each evaluation draws again.
         return p.Count > 1 ? p[0] + r * (p[1] - p[0]) : r * p[0];
     }},
    {"clamp", [](const Parameters& p) { return p[0] < p[1]   ? p[1]
                                               : p[0] > p[2] ? p[2]
                                                             : p[0]; }},
    {"clamp01", [](const Parameters& p) { return p[0] < 0   ? 0
                                                 : p[0] > 1 ? 1
                                                            : p[0]; }},
    {"dayofweek", [](const Parameters&) { return double(DateTimeHelper::UtcNow().DayOfWeek()); }},
    {"dayofmonth", [](const Parameters&) { return double(DateTimeHelper::UtcNow().Day()); }},
};
// Null is an ordinary answer. Name then leaves the word to the caller, and ReadCall hands back the
// parameters alone.
static auto FindFunction(std::string_view name) -> double (*)(const Parameters&) {
    for (const NamedFunction& function : functions)
        if (function.Name == name) return function.Call;
    return nullptr;
}

// Put in as a number while the text is cut up, so these names do not reach the caller as words.
struct Constant {
    std::string_view Name;
    double Value;
};
static constexpr Constant constants[] = {{"true", 1},
                                         {"false", 0},
                                         {"e", 2.718281828459045},
                                         {"pi", 3.141592653589793},
                                         {"r2d", 57.29577951308232},
                                         {"d2r", 0.017453292519943295}};

// TextOf shows the first entry of a kind in its messages, so the usual spelling comes before its
// variants, as "==" before "=".
struct Sign {
    std::string_view Text;
    SharedModel::Expression::Kind Kind;
};
// Longer signs stand before those that they begin with.
static constexpr Sign signs[] = {{"||", Kind::Or},
                                 {"&&", Kind::And},
                                 {"^", Kind::Power},
                                 {"==", Kind::Equal},
                                 {"!=", Kind::NotEqual},
                                 {">=", Kind::GreaterOrEqual},
                                 {"=>", Kind::GreaterOrEqual},
                                 {"<=", Kind::LowerOrEqual},
                                 {"=<", Kind::LowerOrEqual},
                                 {"=", Kind::Equal},
                                 {">", Kind::Greater},
                                 {"<", Kind::Lower},
                                 {"!", Kind::Not},
                                 {",", Kind::List},
                                 {"+", Kind::Add},
                                 {"-", Kind::Subtract},
                                 {"*", Kind::Multiply},
                                 {"/", Kind::Divide}};

// Operand is the finished node of a number, a word or a command. Both brackets have the kind Call,
// which no split looks for.
struct Token {
    SharedModel::Expression::Kind Kind;
    std::string_view Text;
    // It is 1 for every other token, so a loop that steps by Length passes over a bracket and its
    // content at once.
    size_t Length = 1;  // of an opening bracket: the tokens up to its end
    Node Operand = {};
};

// The text is in lower case by now, so A to Z need no test. Bytes outside of ASCII count as
// letters, which keeps a character of several bytes within one name.
static bool StartsName(char c) { return c == '_' || (c >= 'a' && c <= 'z') || static_cast<unsigned char>(c) >= 0x80; }
static bool ContinuesName(char c) { return StartsName(c) || Core::IsDigit(c) || c == '.'; }

// In "room:45" the number is a design; in "korrin:250" it is an amount.
static bool HasDesigns(std::string_view word) {
    static constexpr std::string_view words[] = {"item",          "allitems", "room",    "allrooms",  "character",
                                                 "allcharacters", "research", "mission", "task",      "event",
                                                 "promotion",     "system",   "marker",  "situation", "ai"};
    return std::find(std::begin(words), std::end(words), word) != std::end(words);
}

// The constructor does all the work, and Tokens is the result. Brackets are matched here, so the
// Reader can rely on every opening one having its end and something before it.
class Tokeniser {
public:
    explicit Tokeniser(std::string_view lowerCaseText) : _text(lowerCaseText) {
        std::vector<size_t> open;
        for (SkipSpaces(); _at < _text.size(); SkipSpaces()) {
            const size_t start = _at;
            Token token = Next();
            // A word may carry blanks at its end here, because Peek has stepped over them. Words
            // are therefore compared by name, and only brackets by this text.
            token.Text = _text.substr(start, _at - start);
            if (token.Text == "(") open.push_back(Tokens.size());
            if (token.Text == ")") {
                if (open.empty()) throw ParseException("Unexpected end / expression ->" + std::string(token.Text));
                // Empty brackets are refused, since ReadCall counts on at least one token between
                // them.
                if (open.back() + 1 == Tokens.size()) throw ParseException("Bracket not closed!");
                // In "(a+b)" the bracket has the index 0 and four tokens stand before its end, so
                // the length is 4 + 1 - 0 = 5, with both brackets counted.
                Tokens[open.back()].Length = Tokens.size() + 1 - open.back();
                open.pop_back();
            }
            Tokens.push_back(std::move(token));
        }
        if (!open.empty()) throw ParseException("Bracket not closed!");
    }

    std::vector<Token> Tokens;

private:
    void SkipSpaces() {
        while (_at < _text.size() && Core::IsSpace(_text[_at])) ++_at;
    }
    // Moves past the blanks for good. The end of the text reads as '\0', which matches none of the
    // characters that callers compare it with.
    char Peek() {
        SkipSpaces();
        return _at < _text.size() ? _text[_at] : '\0';
    }
    std::string_view Take(bool (*belongs)(char)) {
        const size_t start = _at;
        while (_at < _text.size() && belongs(_text[_at])) ++_at;
        return _text.substr(start, _at - start);
    }

    Token Next() {
        const char c = _text[_at];
        if (StartsName(c)) return Name();
        if (Core::IsDigit(c) || c == '.') return Number();
        if (c == '(' || c == ')') return ++_at, Token{Kind::Call};
        if (c == '{') return Command();
        for (const Sign& sign : signs)
            if (_text.substr(_at).starts_with(sign.Text)) return _at += sign.Text.size(), Token{sign.Kind};
        throw ParseException("Unexpected end / expression ->" + std::string(_text.substr(_at)));
    }

    static Token Value(double value) { return {Kind::Number, {}, 1, {Kind::Number, value}}; }

    Token Number() {
        // Letters are taken along, so "12ab" fails as one bad number and does not become 12 with a
        // word behind it.
        const std::string_view digits = Take(ContinuesName);
        if (const std::optional<double> value = Core::TryParseDouble(digits)) return Value(*value);
        throw ParseException("Unexpected end / expression ->" + std::string(digits));
    }

    // Nothing answers commands; they stand for 0.
    Token Command() {
        int depth = 0;
        for (const size_t start = _at; _at < _text.size();) {
            const char c = _text[_at++];
            depth += (c == '{') - (c == '}');
            // Something must stand inside: "{a}" ends at start + 3 and counts, while "{}" ends at
            // start + 2 and fails. Inner braces raise the depth, so they do not end the command.
            if (!depth && _at > start + 2) return Value(0);
            if (!depth) break;
        }
        throw ParseException("Bracket not closed!");
    }

    Token Name() {
        const size_t start = _at;
        const std::string_view name = Take(ContinuesName);
        const bool beforeBracket = Peek() == '(';
        if (name == "and") return {Kind::And};
        if (name == "xor") return {Kind::Xor};
        if (name == "not") return {Kind::Not};
        // "or(a, b)" is a call; in "a or (b)" it joins.
        if (name == "or" && !(beforeBracket && !FollowsOperand())) return {Kind::Or};
        for (const Constant& constant : constants)
            if (constant.Name == name) return Value(constant.Value);

        Token word{Kind::Word, {}, 1, {Kind::Word, 0, {std::string(name)}}};
        word.Operand.Word.IsCounted = IsInCount();
        // Without brackets the function is called as it stands, as in "dayofweek == 1". With
        // brackets ReadCall looks it up.
        if (!beforeBracket) word.Operand.Function = FindFunction(name);
        // The sign belongs to this word: "avgpack-3" has the id -3 and is no subtraction. Where no
        // number follows, Int gives the sign back and it is read as an operator.
        if (name == "avgpack" && (Peek() == '+' || Peek() == '-')) word.Operand.Word.Id = Int().value_or(0);
        // Clause may turn the operand into a comparison, but the token remains a Word. So
        // "korrin:250" is one operand to the Reader, and no operator can cut it apart.
        if (Peek() == ':') Clause(start, word.Operand);
        return word;
    }
    // Holds for the word straight after "count(". As count is no function, ReadCall drops it and
    // the counted word remains.
    bool IsInCount() const {
        return Tokens.size() >= 2 && Tokens.back().Text == "(" &&
               Tokens[Tokens.size() - 2].Operand.Word.Name == "count";
    }
    // At the start, or after an operator or an opening bracket, an operand is due, so "or(" has to
    // begin a call there.
    bool FollowsOperand() const {
        if (Tokens.empty()) return false;
        const Token& last = Tokens.back();
        return last.Kind == Kind::Number || last.Kind == Kind::Word || last.Text == ")";
    }

    // What follows the word in "item:123", "item:123x5" or "korrin:250".
    void Clause(size_t start, Node& node) {
        ++_at;
        Peek();
        Expression::Word& word = node.Word;
        if (word.IsCounted) {
            // All up to the closing bracket is the argument, whatever it looks like. The id stays
            // 0 where that is no whole number.
            word.Argument = Core::Trim(Take([](char c) { return c != ')'; }));
            word.Id = Core::TryParseInt(word.Argument).value_or(0);
            return;
        }
        const size_t idStart = _at;
        const std::optional<int> id = Int();
        if (!id) throw InvalidClause(start);
        word.Id = *id;
        word.Argument = _text.substr(idStart, _at - idStart);
        // Must be looked at before Peek skips blanks: "item:12ab" is an error, but the blank in
        // "item:12 and isvip" ends the clause.
        const bool touches = _at < _text.size() && ContinuesName(_text[_at]);
        if (Peek() == 'x') {
            const size_t separator = _at++;
            Peek();
            if (const std::optional<int> count = Int()) return AtLeast(node, *count);
            // An x without a number behind it begins something else, as in "item:5 xor isvip", and
            // is given back.
            _at = separator;
        }
        if (touches) throw InvalidClause(start);
        const char next = Peek();
        if (HasDesigns(word.Name) || next == '=' || next == '<' || next == '>' || next == '!') return;
        // The number moves from the id into the comparison: "korrin:250" becomes korrin >= 250,
        // and the word is asked for without an id.
        word.Id = 0;
        AtLeast(node, *id);
    }
    static void AtLeast(Node& node, int amount) {
        // The word is moved out first, because the comparison takes its place in the same node.
        Node word = std::move(node);
        node = {Kind::GreaterOrEqual, 0, {}, nullptr, {}};
        node.Inputs.push_back(std::move(word));
        node.Inputs.push_back({Kind::Number, double(amount)});
    }
    // With a sign and blanks after it; nothing is taken where there is no number.
    std::optional<int> Int() {
        const size_t start = _at;
        const bool negative = Peek() == '-';
        if (negative || Peek() == '+') ++_at;
        Peek();
        const std::optional<int> value = Core::TryParseInt(Take(Core::IsDigit));
        if (!value) return _at = start, std::nullopt;
        return negative ? -*value : *value;
    }

    // Says which part of the clause is no number. The clause reaches to the next connector or bracket.
    ParseException InvalidClause(size_t start) const {
        const std::string clause =
            Core::ReplaceAll(_text.substr(start, _text.find_first_of("&|()", start) - start), " ", "");
        const std::string value = clause.substr(clause.find(':') + 1);
        // Signs of two characters come before their first character alone. Otherwise ">=" would be
        // cut at ">" and the "=" would end up in the quantity.
        for (std::string_view separator : {">=", "x", "<=", "==", ">", "<"}) {
            const size_t at = value.find(separator);
            if (at == std::string::npos) continue;
            const std::string design = value.substr(0, at), count = value.substr(at + separator.size());
            // If the design can be read, the quantity is to blame: "ab" in "item:12xab", but the
            // design "abc" in "item:abc<5".
            const bool isCount = Core::TryParseInt(design).has_value();
            return ParseException(
                "Invalid requirement string in substring " + clause + ". " +
                (isCount ? count + " is not an int for quantity" : design + " is not an int for designId"));
        }
        return ParseException("invalid requirement string  in substring  '" + clause + "'");
    }

    std::string_view _text;
    size_t _at = 0;
};

// Read and ReadStretch call each other, and each level deals with one kind of operator. A Reader
// serves a single text, since _depth is not lowered again when an exception leaves Read.
class Reader {
public:
    using Tokens = std::span<const Token>;

    // In a condition "^" is xor, and "not" takes in the calculation that follows it.
    Node Read(Tokens tokens, bool isCondition) {
        if (tokens.empty()) throw ParseException("Unexpected end / expression ->");
        // Brackets, each tighter kind of operator and each "not" add a level. The bound keeps the
        // recursion from using up the stack.
        if (++_depth > MostDepth) throw ParseException("Unexpected end / expression");
        Node node = ReadStretch(tokens, isCondition);
        --_depth;
        return node;
    }

private:
    static constexpr int MostDepth = 100;
    // One bit stands for each kind, so there must not be more kinds than an unsigned has bits.
    static constexpr unsigned Bit(Kind kind) { return 1u << static_cast<unsigned>(kind); }
    static unsigned KindsIn(Tokens tokens) {
        unsigned kinds = 0;
        // Stepping by Length leaves out what stands within brackets, so only operators of the
        // outermost level are seen.
        for (size_t i = 0; i < tokens.size(); i += tokens[i].Length) kinds |= Bit(tokens[i].Kind);
        return kinds;
    }
    // Cuts at every operator of these kinds and keeps empty pieces, so that callers can decide
    // about them: "a+b+c" gives three pieces, "a+" gives "a" and an empty one. With most = 2 it
    // cuts at the first operator only.
    static std::vector<Tokens> Split(Tokens tokens, unsigned kinds, size_t most = ~size_t{0}) {
        std::vector<Tokens> pieces;
        size_t start = 0;
        for (size_t i = 0; i < tokens.size() && pieces.size() + 1 < most; i += tokens[i].Length) {
            if (!(Bit(tokens[i].Kind) & kinds)) continue;
            pieces.push_back(tokens.subspan(start, i - start));
            start = i + 1;
        }
        pieces.push_back(tokens.subspan(start));
        return pieces;
    }
    // Empty pieces are left out: "a && " is "a".
    Node Join(Kind kind, const std::vector<Tokens>& pieces, bool areConditions) {
        Node node{kind};
        for (Tokens piece : pieces)
            if (!piece.empty()) node.Inputs.push_back(Read(piece, areConditions));
        // A single piece takes the place of the operator. With no piece left the node has no
        // inputs, which Evaluate counts as true for And and as false for Or.
        if (node.Inputs.size() != 1) return node;
        Node only = std::move(node.Inputs[0]);
        return only;
    }

    // The order of the tests is the order of precedence, loosest first. Moving one changes what
    // texts mean.
    Node ReadStretch(Tokens tokens, bool isCondition) {
        const unsigned kinds = KindsIn(tokens);
        // In a condition "x > 2^3" is thus the xor of "x > 2" and "3". The sides of a comparison
        // are read as numbers, so "x > (2^3)" compares with 8.
        for (const auto& [kind, also] : {std::pair{Kind::Or, Kind::Or},
                                         {Kind::Xor, isCondition ? Kind::Power : Kind::Xor},
                                         {Kind::And, Kind::And}})
            if (const unsigned either = Bit(kind) | Bit(also); kinds & either)
                return Join(kind, Split(tokens, either), isCondition);

        for (const Kind kind :
             {Kind::Equal, Kind::NotEqual, Kind::GreaterOrEqual, Kind::Greater, Kind::LowerOrEqual, Kind::Lower}) {
            if (!(kinds & Bit(kind))) continue;
            std::vector<Tokens> sides = Split(tokens, Bit(kind));
            // The gap in "a = = b" is dropped, while "a < b < c" has three sides and is refused.
            std::erase_if(sides, [](Tokens side) { return side.empty(); });
            if (sides.size() != 2)
                throw ParseException(std::string(TextOf(kind)) + " operator needs an expression on either side");
            return Join(kind, sides, false);
        }

        // In a condition "not a + b" negates the sum. In a number the negation is tried after all
        // operators, so "!a + b" adds b to the negated a.
        const bool isNegated = tokens[0].Kind == Kind::Not;
        if (isNegated && isCondition) return Negate(tokens);
        // Commas are cut before arithmetic, which keeps "a + 1" whole in "max(a + 1, b)".
        if (kinds & Bit(Kind::List)) return Join(Kind::List, Split(tokens, Bit(Kind::List)), false);
        // Add has to come before Subtract: "5 - 3 + 2" is cut into "5 - 3" and "2" and gives 4.
        // The other way round it would be 5 - (3 + 2) = 0.
        if (kinds & Bit(Kind::Add)) return Join(Kind::Add, Split(tokens, Bit(Kind::Add)), false);
        if (kinds & Bit(Kind::Subtract)) {
            // A run of minus signs is one; before the first one stands 0 if nothing does.
            Node difference{Kind::Subtract};
            for (Tokens piece : Split(tokens, Bit(Kind::Subtract))) {
                if (!piece.empty()) difference.Inputs.push_back(Read(piece, false));
                else if (difference.Inputs.empty()) difference.Inputs.push_back({Kind::Number});
            }
            return difference;
        }
        // Cut before Divide for the same reason: "12 / 3 * 2" is 4 * 2 = 8 and not 12 / 6. An
        // empty factor fails in Read, whereas Join would leave it out.
        if (kinds & Bit(Kind::Multiply)) {
            Node product{Kind::Multiply};
            for (Tokens factor : Split(tokens, Bit(Kind::Multiply))) product.Inputs.push_back(Read(factor, false));
            return product;
        }
        if (kinds & Bit(Kind::Divide)) return Join(Kind::Divide, Split(tokens, Bit(Kind::Divide)), false);
        if (kinds & Bit(Kind::Power)) {
            // One cut at the first sign makes powers group from the right: "2^3^2" is 2^9 = 512.
            const std::vector<Tokens> sides = Split(tokens, Bit(Kind::Power), 2);
            return {Kind::Power, 0, {}, nullptr, {Read(sides[0], false), Read(sides[1], false)}};
        }
        if (isNegated) return Negate(tokens);
        return ReadOperand(tokens, isCondition);
    }

    // What follows is read as a condition even where the "not" stands in a calculation.
    Node Negate(Tokens tokens) { return {Kind::Not, 0, {}, nullptr, {Read(tokens.subspan(1), true)}}; }

    Node ReadOperand(Tokens tokens, bool isCondition) {
        const Token& first = tokens[0];
        if (tokens.size() == 1) return first.Operand;
        // The bracket must end at the last token. In "(a) (b)" it does not, and taking off both
        // ends would leave "a) (b".
        if (first.Text == "(" && first.Length == tokens.size())
            return Read(tokens.subspan(1, tokens.size() - 2), isCondition);
        if (first.Kind == Kind::Word && tokens[1].Length == tokens.size() - 1)
            return ReadCall(first.Operand.Word.Name, tokens.subspan(2, tokens.size() - 3));
        // All tokens view one string, so the message can show everything from the first to the
        // last, blanks included.
        const char* end = tokens.back().Text.data() + tokens.back().Text.size();
        throw ParseException("Unexpected end / expression ->" + std::string(first.Text.data(), end));
    }

    // An unknown function is its parameter.
    Node ReadCall(std::string_view name, Tokens parameters) {
        // Cut at the commas first, because comparisons bind looser than commas. Read in one go,
        // "or(a > 1, b > 2)" would have three sides around ">" and fail.
        if (name == "or") {
            Node any{Kind::Or};
            for (Tokens piece : Split(parameters, Bit(Kind::List)))
                if (!piece.empty()) any.Inputs.push_back(Read(piece, true));
            return any;
        }
        Node list = Read(parameters, false);
        const auto function = FindFunction(name);
        // This is how "count(roomsoftype:7)" comes to be the word roomsoftype itself.
        if (!function) return list;
        // A single parameter needs a list around it. Otherwise the sum in "floor(a + b)" would
        // itself become the call and pass a and b as two parameters.
        if (list.Kind != Kind::List) list = {Kind::List, 0, {}, nullptr, {list}};
        list.Kind = Kind::Call;
        list.Function = function;
        return list;
    }

    static std::string_view TextOf(Kind kind) {
        for (const Sign& sign : signs)
            if (sign.Kind == kind) return sign.Text;
        return "";
    }

    int _depth = 0;
};

bool Expression::Compare(Expression::Kind comparison, double left, double right) {
    switch (comparison) {
        case Kind::Equal: return left == right;
        case Kind::NotEqual: return left != right;
        case Kind::GreaterOrEqual: return left >= right;
        case Kind::Greater: return left > right;
        case Kind::LowerOrEqual: return left <= right;
        case Kind::Lower: return left < right;
        default: return false;
    }
}

// Joins the value so far with the next one, from the second input on. A list is worth its first
// entry, though the others are evaluated too.
static double Apply(Kind kind, double left, double right) {
    switch (kind) {
        case Kind::List: return left;
        case Kind::Xor: return (left > 0) != (right > 0);
        case Kind::Add: return left + right;
        case Kind::Subtract: return left - right;
        case Kind::Multiply: return left * right;
        case Kind::Divide: return left / right;
        case Kind::Power: return std::pow(left, right);
        default: return Expression::Compare(kind, left, right);
    }
}

// Nothing where a word has no answer.
static std::optional<double> Evaluate(const Node& node, const Expression::Words& words) {
    if (node.Kind == Kind::Number) return node.Value;
    if (node.Kind == Kind::Word) return node.Function ? node.Function({}) : words(node.Word);
    if (node.Kind == Kind::And || node.Kind == Kind::Or) {
        // The value that settles the matter: true for or, false for and. The first input that has
        // it ends the loop, and later words are not asked for.
        const bool decisive = node.Kind == Kind::Or;
        bool answered = node.Inputs.empty();
        for (const Node& input : node.Inputs) {
            const std::optional<double> value = Evaluate(input, words);
            if (value && (*value > 0) == decisive) return decisive;
            // One answer is enough: if a has none and b is 1, "a && b" is true. With no answer
            // from any input the whole has none.
            answered |= value.has_value();
        }
        return answered ? std::optional<double>(!decisive) : std::nullopt;
    }
    double result = 0;
    Parameters parameters;
    for (const Node& input : node.Inputs) {
        const std::optional<double> value = Evaluate(input, words);
        // Here one missing answer is enough to leave the whole comparison or calculation without
        // one. An and or an or further up then passes over it.
        if (!value) return std::nullopt;
        // The first value is taken as it stands. Starting from 0 would make every product 0 and a
        // - b into 0 - a - b.
        result = &input == &node.Inputs[0] ? *value : Apply(node.Kind, result, *value);
        if (parameters.Count < parameters.Values.size()) parameters.Values[parameters.Count++] = *value;
    }
    if (node.Kind == Kind::Not) return result > 0 ? 0 : 1;
    if (node.Kind == Kind::Xor) return result > 0;
    return node.Kind == Kind::Call ? node.Function(parameters) : result;
}

// A condition without any answer counts as met, whereas a number without one is 0.
bool Expression::GetResult(const Words& words) const { return Evaluate(_root, words).value_or(1) > 0; }
double Expression::GetNumber(const Words& words) const { return Evaluate(_root, words).value_or(0); }

bool Expression::IsMet(std::string_view requirement, const Words& words) {
    // Blank texts are caught here because Parse fails on them.
    return Core::Trim(requirement).empty() || Parse(requirement)->GetResult(words);
}

static void Collect(const Node& node, std::string_view word, std::vector<const Node*>& found) {
    // Clauses and the Reader both give a comparison two inputs, so the first one exists. Only the
    // left side is looked at: "5 <= shiplevel" is not found.
    if (node.Kind >= Kind::Equal && node.Kind <= Kind::Lower && node.Inputs[0].Word.Name == word)
        found.push_back(&node);
    for (const Node& input : node.Inputs) Collect(input, word, found);
}

// The pointers lead into this tree and end with it. An outer comparison comes before those within
// it.
std::vector<const Node*> Expression::Comparisons(std::string_view word) const {
    std::vector<const Node*> found;
    Collect(_root, word, found);
    return found;
}

// Lets find take a string_view without building a string first. It works only together with
// equal_to<>.
struct TextHash : std::hash<std::string_view> {
    using is_transparent = void;
};

// The trees of each thread are its own, so that nothing waits. Texts come from outside too, hence the bound.
static std::shared_ptr<const Expression> Keep(std::string_view text, bool isCondition) {
    using Trees = std::unordered_map<std::string, std::shared_ptr<const Expression>, TextHash, std::equal_to<>>;
    static constexpr size_t mostTrees = 10'000;
    // The same text can mean two things, as "^" does, so conditions and numbers are kept apart.
    thread_local Trees conditions, numbers;
    Trees& trees = isCondition ? conditions : numbers;
    if (const auto known = trees.find(text); known != trees.end()) return known->second;

    // The tokens view this string, so it has to live until Read is done. The key remains the text
    // as given, and another letter case makes another entry.
    const std::string lower = Core::Lower(text);
    // Designs that are only for debugging carry this word.
    const bool isHidden = isCondition && Core::Contains(lower, "isdebug");
    // A hidden condition becomes the number 0 and is not met, whatever else it asks for. A text
    // that fails throws before it is stored and is read again the next time.
    const auto tree = std::make_shared<const Expression>(
        isHidden ? Node{Kind::Number} : Reader().Read(Tokeniser(lower).Tokens, isCondition));
    // Trees that a caller still holds live on through their shared_ptr.
    if (trees.size() >= mostTrees) trees.clear();
    trees.emplace(text, tree);
    return tree;
}

std::shared_ptr<const Expression> Expression::Parse(std::string_view text) { return Keep(text, true); }
std::shared_ptr<const Expression> Expression::ParseNumber(std::string_view text) { return Keep(text, false); }

}  // namespace SharedModel
