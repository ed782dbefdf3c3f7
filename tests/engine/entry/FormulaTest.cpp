/*
 * Checks that a formula reads sensibly when flattened into one line of text. Slashes, roots,
 * brackets and separators are put in for what the layout would show by position, and parentheses
 * where a part has several members. These added signs take no element index, so places stored in a
 * book stay where they were.
 */
#include "tests/engine/entry/OpenBook.h"

namespace engine::test {
namespace {

using Formulas = OpenBook;

// One part with several members and one fraction, used inside other formulas. The sum needs
// parentheses as a numerator or under a root, giving (a+b)/c, where a single letter or number goes
// without, as in 10/x.
const std::string ab = "<mrow><mi>a</mi><mo>+</mo><mi>b</mi></mrow>",
                  half = "<mfrac><mn>1</mn><mn>2</mn></mfrac>";

TEST_F(Formulas, ReadTheSameInOneLine) {
    // A space parts a whole number from a fraction, so 3 and 1/2 can't be read as 31/2. In
    // bracketed tables a space parts cells and a semicolon rows. The last case has empty and
    // unclosed tags, which must still give text.
    const std::pair<std::string, std::string> cases[] = {
        {"<mfrac>" + ab + "<mrow><mn>2</mn><mi>c</mi></mrow></mfrac>", "(a+b)/(2c)"},
        {"<mfrac><mfrac>" + ab + "<mi>c</mi></mfrac>" + half + "</mfrac>", "((a+b)/c)/(1/2)"},
        {"<msqrt><mi>n</mi></msqrt><msqrt>" + ab + "</msqrt>", "√n√(a+b)"},
        {"<mroot>" + ab + "<mn>3</mn></mroot>", "(a+b)1/3"},
        {"<m:mfrac><m:mn>10</m:mn><m:mi>x</m:mi></m:mfrac>", "10/x"},
        {"<mn>3</mn>" + half + "<mi>m</mi><mo>=</mo>" + half + "<mo>(</mo><mi>a</mi><mo>)</mo>",
         "3 1/2 m=1/2 (a)"},
        {"<mfrac linethickness='0'><mi>n</mi><mi>k</mi></mfrac>", "n k"},
        {"<mi>f</mi><mfenced><mi>x</mi><mi>y</mi></mfenced><mfenced open='|' close=''>" + ab + "</mfenced>",
         "f(x,y)|a+b"},
        {"<mfenced open='[' close=']'><mtable><mtr><mtd><mn>1</mn></mtd><mtd><mn>0</mn></mtd></mtr>"
         "<mtr><mtd><mn>3</mn></mtd><mtd>" +
             half + "</mtd></mtr></mtable></mfenced>",
         "[1 0; 3 1/2]"},
        {"<mtable><mtr><mtd><mi>v</mi></mtd></mtr><mtr><mtd><mo>=</mo><mi>a</mi></mtd></mtr></mtable>",
         "v =a"},
        {"<mtable><mtr><mtd><mi>v</mi></mtd><mtd><mo>=</mo>" + half +
             "</mtd></mtr><mtr><mtd/><mtd><mo>=</mo><mi>a</mi></mtd><mtd><mtext>by 1</mtext></mtd></mtr>"
             "<mtr><mtd/><mtd><mo>=</mo><mi>b</mi></mtd></mtr></mtable>",
         "v =1/2 =a by 1; =b"},
        {"<semantics><mfrac>" + ab + "<mi>c</mi></mfrac><annotation>x</annotation></semantics>", "(a+b)/c"},
        {"<msqrt/><mfrac/><mfrac><mrow/><mi>b</mi></mfrac><msup><mi>a</mi>", "/b a"},
    };
    for (const auto& [formula, expected] : cases) {
        engine.destroyContext();
        openPage("<p><math>" + formula + "</math></p>");
        EXPECT_EQ(text(page(0), 0, 99), expected) << formula;
    }
}

TEST_F(Formulas, MoveNoStoredPlace) {
    // The letters and signs of the sum have 0 to 2, c has 3 and its exponent 4. The slash has no
    // index of its own and comes out with the element it stands before, so the range 3 to 4 reads
    // "/c2".
    openPage("<p><math><mfrac><msqrt>" + ab +
             "</msqrt><msup><mi>c</mi><mn>2</mn></msup></mfrac></math> or d</p>");
    // As marks have always counted: "a+bc2 or d".
    EXPECT_EQ(text(page(0), 3, 4), "/c2");
    EXPECT_EQ(text(page(0), 5, 9), "or d");
}

}
}
