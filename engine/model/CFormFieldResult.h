#pragma once

#include <string>
#include <vector>

namespace engine {

// How a form's script has judged the answer to one question of a quiz.
struct CFormFieldResult {
    enum Kind { TappedText = 0, Text = 1, CheckBoxes = 2, RadioButtons = 3 };

    bool isRight = false;
    std::string name;
    std::string answer; // of check boxes each value with a space behind it
    std::string scriptText1;
    std::string scriptText2;
    int score = 0;
    std::vector<int> elementIndexes; // the controls that make up the answer
    int fieldKind = TappedText;
};

}
