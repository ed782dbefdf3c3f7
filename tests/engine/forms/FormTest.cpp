/*
 * Opens a small book page held in memory, works the controls of its form, and checks what the
 * script behind a pressed button gets to judge. open() must run first: it fills reader and
 * controls, and the other helpers cast controls[index] to the kind of control the test expects
 * there. Indexes follow the order of the text.
 */
#include "engine/forms/CFormElement.h"
#include "tests/engine/readers/DocumentOutline.h"

#include <gmock/gmock.h>

namespace engine::test {
namespace {

using testing::ElementsAre;

class FormTest : public testing::Test {
protected:
    // The controls alone, by their order in the text.
    void open(const std::string& body) {
        reader = std::make_unique<BookReader>();
        // The script reports the question and its answers joined by '|', so that a result shows
        // what the script was given.
        reader->openBuffer(makeDocument(body, "<script>function judge() {recordResult(true, 1, "
                                              "question.value + '=' + answer.value.join('|'))}</script>"),
                           "/one.xhtml");
        controls.clear();
        for (BaseElement* element : reader->getElements())
            if (element->getType() != ElementType::Text) controls.push_back(element);
    }
    bool isChecked(size_t index) const { return static_cast<CChoiceElement*>(controls[index])->isChecked(); }
    // Takes all elements because choosing one radio button must clear the others of its group.
    void choose(size_t index) {
        static_cast<CRadioInputElement*>(controls[index])->choose(reader->getElements());
    }
    // Gives one line for each judged question: its kind, the answer, and the script's first text.
    std::vector<std::string> press(size_t index) const {
        std::vector<std::string> judged;
        for (const CFormFieldResult& field : static_cast<CButtonInputElement*>(controls[index])
                                                 ->press(reader->getElements(), reader->getDocumentTag()))
            judged.push_back(std::to_string(field.fieldKind) + " " + field.answer + " " + field.scriptText1);
        return judged;
    }

    std::unique_ptr<BookReader> reader;
    std::vector<BaseElement*> controls;
};

// The input typed TEXT in capitals yields no control: 0 is the text field, 1 and 2 are radio
// buttons, 3 and 4 checkboxes, and 5 is the button.
constexpr const char* quiz = R"(<form>
    <p>a <input type='text' name='t' value='abc'/></p>
    <input type='radio' name='r' value='1' checked='checked'/><input type='radio' name='r' value='2'/>
    <input type='checkbox' name='c' value='x'/><input type='checkbox' name='c' value='y' checked/>
    <input type='TEXT' name='unknown'/>
    <input type='button' onclick='judge()'/></form>)";

TEST_F(FormTest, JudgesEachQuestion) {
    open(quiz);
    ASSERT_EQ(controls.size(), 6u);
    // Checkbox answers have a space behind each value, hence the two spaces before "c=y".
    EXPECT_THAT(press(5), ElementsAre("1 abc t=abc", "3 1 r=1", "2 y  c=y"));
    choose(2);
    static_cast<CChoiceElement*>(controls[3])->setChecked(true);
    EXPECT_THAT(press(5), ElementsAre("1 abc t=abc", "3 2 r=2", "2 x y  c=x|y"));
}

TEST_F(FormTest, ChoosesOneButtonOfAGroup) {
    open(quiz);
    choose(2);
    EXPECT_FALSE(isChecked(1));
    // Choosing a chosen button again must not clear it.
    choose(2);
    EXPECT_TRUE(isChecked(2));

    open("<input type='radio' name='r'/><input type='radio' name='r'/><input type='button' "
         "onclick='judge()'/>");
    choose(0);
    choose(1);
    EXPECT_TRUE(isChecked(0)); // no form, no group
    EXPECT_THAT(press(2), ElementsAre());
}

TEST_F(FormTest, KeepsTheAnswersForTheNextTime) {
    open(quiz);
    static_cast<CTextInputElement*>(controls[0])->setValue("李白");
    choose(2);
    // The page itself checks this box, so restoring has to clear boxes as well as check them.
    static_cast<CChoiceElement*>(controls[4])->setChecked(false);
    std::vector<FormValue> answers = reader->getFormValues();

    open(quiz);
    reader->restoreFormValues(answers);
    EXPECT_EQ(static_cast<CTextInputElement*>(controls[0])->getValue(), "李白");
    EXPECT_FALSE(isChecked(1));
    EXPECT_TRUE(isChecked(2));
    EXPECT_FALSE(isChecked(4));

    // What no longer fits the document is passed over.
    reader->restoreFormValues(
        {{-1, FormValue::Text, "x"}, {0, FormValue::CheckBox, ""}, {999, FormValue::Radio, ""}});
}

}
}
