#pragma once

// Keeps the player's friends through the lobby server. MyInfo owns it. None of its operations is built yet.
class CommunityManager {};
