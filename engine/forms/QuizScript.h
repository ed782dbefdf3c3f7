#pragma once

#include <chrono>
#include <string>
#include <vector>

namespace engine {

// What a book's script says of the answer to one question; without a word of it, the answer is wrong.
struct QuizResult {
    bool correct = false;
    int score = 0;
    std::string firstMessage;
    std::string secondMessage;
};

// Runs a script of the book for one question after another. The script sees the globals "question" and
// "answer" and reports through "recordResult". One that takes too long or too much memory is ended.
class QuizScript {
public:
    explicit QuizScript(std::string text, std::chrono::milliseconds deadline = std::chrono::seconds(2))
        : text(std::move(text)), timeLeft(deadline) {}

    QuizResult judgeAnswer(const std::string& question, const std::vector<std::string>& answers);

private:
    std::string text;
    std::chrono::milliseconds timeLeft; // of computing, for all questions together
};

}
