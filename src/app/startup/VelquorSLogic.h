#pragma once

// Joins the game to the publisher's SDK: starts it, signs the player in and keeps the connected sign-in channels.
struct VelquorSLogic {
    static bool IsConnectedChannel();
};
