#pragma once

// The state of the web session, and the countries that the publisher reports for the player.
struct GameSession {
    static bool CountryCodeIsJapan();

    static bool JoinedCountryCodeIsJapan();
};
