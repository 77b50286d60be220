#pragma once

// Who wants a web page. On a desktop, the browser opens what the player has asked for, and nothing else.
enum class AskedBy {
    Game,
    Player,
};
