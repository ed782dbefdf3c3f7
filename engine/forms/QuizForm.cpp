/*
 * Walks the labels under a form and looks up the element that stands at each input's start index.
 * The answers are grouped by name, in the order in which the names first turn up, and each group
 * is then judged. One QuizScript serves the whole form, so the computing time that one question
 * uses up is missing for the next.
 */
#include "engine/forms/QuizForm.h"

#include "engine/forms/CFormElement.h"
#include "engine/forms/CInputLabel.h"
#include "engine/forms/QuizScript.h"

#include <algorithm>

namespace engine {

namespace {

// What the controls of one name answer.
struct Question {
    std::string name;
    int kind;
    std::vector<std::string> answers;
    std::vector<int> elementIndexes;
};

class QuestionCollector {
public:
    explicit QuestionCollector(const ElementList& elements) : elements(elements) {}

    std::vector<Question> collect(const BaseLabel& form) {
        visit(form);
        // The list is moved out, so a collector is good for one call.
        return std::move(questions);
    }

private:
    void visit(const BaseLabel& label) {
        if (label.getKind() == TagKind::Input) addControl(static_cast<const CInputLabel&>(label));
        for (const BaseLabel* child : label.getChildren())
            visit(*child);
    }

    void addControl(const CInputLabel& input) {
        int index = input.getStartIndex();
        const BaseElement* element = getElementAt(elements, index);
        // An input with no element at its start index asks no question.
        if (!element) return;
        switch (element->getType()) {
        case ElementType::TextInput:
            return answer(input, CFormFieldResult::Text, index,
                          &static_cast<const CTextInputElement*>(element)->getValue());
        case ElementType::CheckBoxInput:
            return addChoice(input, CFormFieldResult::CheckBoxes, index, *element);
        case ElementType::RadioInput:
            return addChoice(input, CFormFieldResult::RadioButtons, index, *element);
        default:
            break;
        }
    }

    void addChoice(const CInputLabel& input, int kind, int index, const BaseElement& element) {
        std::string value = input.getValue();
        bool isChecked = static_cast<const CChoiceElement&>(element).isChecked();
        // An unchecked control passes null: its question is still listed, only without an answer
        // from it.
        answer(input, kind, index, isChecked ? &value : nullptr);
    }

    // The first control of a name fixes the question's kind. With check boxes A, B and C of one
    // name and A and C checked, the answers are {A, C} and the two indexes are theirs.
    void answer(const CInputLabel& input, int kind, int index, const std::string* value) {
        std::string name = input.getName();
        auto question = std::ranges::find(questions, name, &Question::name);
        // Inserting can move the vector's storage, so the iterator has to be taken anew from
        // insert.
        if (question == questions.end()) question = questions.insert(question, {name, kind, {}, {}});
        if (!value) return;
        question->answers.push_back(*value);
        question->elementIndexes.push_back(index);
    }

    const ElementList& elements;
    std::vector<Question> questions;
};

CFormFieldResult judge(const Question& question, QuizScript& script) {
    std::vector<std::string> answers = question.answers;
    std::string answerText;
    if (question.kind == CFormFieldResult::CheckBoxes) {
        for (const std::string& answer : answers)
            answerText += answer + ' ';
    } else {
        // Cuts the list too: of several text fields with one name, only the first is judged,
        // though elementIndexes keeps them all.
        answers.resize(1); // an empty one when there is none
        answerText = answers.front();
    }
    QuizResult result = script.judgeAnswer(question.name, answers);
    return {result.correct,
            question.name,
            std::move(answerText),
            std::move(result.firstMessage),
            std::move(result.secondMessage),
            result.score,
            question.elementIndexes,
            question.kind};
}

}

std::vector<CFormFieldResult> evaluateForm(const BaseLabel& form, const ElementList& elements,
                                           const std::string& scriptText) {
    QuizScript script(scriptText);
    std::vector<CFormFieldResult> results;
    for (const Question& question : QuestionCollector(elements).collect(form))
        results.push_back(judge(question, script));
    return results;
}

}
