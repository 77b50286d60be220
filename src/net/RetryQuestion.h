#pragma once
#include <functional>

// A request that has failed, and that goes on only after the player's answer.
//
// The network error popup holds one question at a time. Another error may take its place, its second button drops all
// retries, and a change of screen closes it. So a question stays open until the player has retried or restarted the
// game, and it is asked again whenever it has left the screen.
struct RetryQuestion {
    // Opens the popup. Its OK button calls NetworkManager::SendRetryListAll.
    std::function<void()> show;

    // What the player's retry does. Without it the popup offers only a restart of the game.
    std::function<void()> retry;

    // The next question of this owner replaces this one. It is only a name, and may be null.
    const void* owner = nullptr;

    static void Ask(RetryQuestion question);

    // Drops the question of a request that nobody waits for any more.
    static void Withdraw(const void* owner);

    // Asks again what has left the screen unanswered. The web client calls it once a frame.
    static void AskAgain();
};
