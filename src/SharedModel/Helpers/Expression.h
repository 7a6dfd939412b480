#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "Core/Errors.h"

namespace SharedModel {

// A text that is no expression.
struct ParseException : Core::FormatError {
    using FormatError::FormatError;
};

// The one language of requirements, of conditions on battles and of amounts: "shiplevel >= 5 && (isvip || item:123x2)".
//
//     Expression::IsMet(design.RequirementString, [&](const Expression::Word& word) { return ValueOf(word); });
//
// What binds loosest comes first: or ||, xor ^, and &&, then == != >= > <= <, not !, comma, + - * /, and ^ as power.
// "^" is a power inside a number and xor between conditions. Above 0 is true. Letter case does not matter.
// Texts are given as they stand in the designs. Each is read once and its tree is kept.
class Expression {
public:
    // A name that the caller knows the value of: "shiplevel", or "item:123" with the id 123. "item:123x5" asks for at
    // least 5 of it, "korrin:250" for at least 250 korrin. "avgpack+2" has the id 2.
    struct Word {
        std::string Name;
        int Id = 0;
        std::string Argument;    // the id as written; inside count(...) it may be any text
        bool IsCounted = false;  // stands in count(...)
    };
    // Answers 0 for a word that it does not know. No answer leaves the comparison out, as if it were not written.
    using Words = std::function<std::optional<double>(const Word&)>;

    enum class Kind : unsigned char {
        Number,
        Word,
        Call,
        Or,
        Xor,
        And,
        Equal,
        NotEqual,
        GreaterOrEqual,
        Greater,
        LowerOrEqual,
        Lower,
        Not,
        List,
        Add,
        Subtract,
        Multiply,
        Divide,
        Power
    };
    struct Parameters;
    struct Node {
        SharedModel::Expression::Kind Kind = Kind::Number;
        double Value = 0;
        SharedModel::Expression::Word Word;
        double (*Function)(const Parameters&) = nullptr;
        std::vector<Node> Inputs;
    };

    // An empty requirement is met, and so is one of which nothing is left.
    static bool IsMet(std::string_view requirement, const Words& words);
    // Read as a condition or as a number. Both fail with a ParseException.
    static std::shared_ptr<const Expression> Parse(std::string_view text);
    static std::shared_ptr<const Expression> ParseNumber(std::string_view text);

    bool GetResult(const Words& words) const;
    double GetNumber(const Words& words) const;

    const Node& Root() const { return _root; }
    // The comparisons of a word with something, wherever they stand.
    std::vector<const Node*> Comparisons(std::string_view word) const;
    static bool IsComparison(Kind kind) { return kind >= Kind::Equal && kind <= Kind::Lower; }
    static bool Compare(Kind comparison, double left, double right);

    explicit Expression(Node root) : _root(std::move(root)) {}

private:
    Node _root;
};

}  // namespace SharedModel
