#pragma once

// Holds the inputs of a duel that was played before, for the roles that run it again.
class NetCodeModel {
public:
    void Release();
};
