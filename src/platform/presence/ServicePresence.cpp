/*
 * Passes one description of what the player does to Steam and then to Discord. The two halves are
 * independent: without a running Steam client or a matching table row, Discord is still served.
 */
#include "platform/presence/ServicePresence.h"
#include "data/TranslationData.h"
#include "platform/services/DiscordSocial.h"
#include "platform/services/SteamSocial.h"

void ServicePresence::Show(const Presence& presence)
{
    SteamSocial& steam = SteamSocial::Get();
    const DSteamRichPresence* row = TranslationData::steamRichPresence().Item(presence.steamRow);
    if (steam.IsInitialized() && row) {
        // Clearing comes first, since a key from the last presence that the new one doesn't set
        // would otherwise stay visible.
        steam.ClearRichPresence();
        for (const auto& [key, value] : presence.steamKeys) steam.SetRichPresence(key, value);
        steam.SetRichPresence(SteamSocial::RichPresenceKey::DISPLAY, row->TokenID());
    }
    DiscordSocial& discord = DiscordSocial::Get();
    if (!discord.IsInitialized()) return;
    DiscordActivity activity = discord.GetActivity(presence.isPlaying, presence.map);
    activity.State = presence.discordState;
    activity.Details = presence.discordDetails;
    activity.Instance = presence.isPlaying;
    // In other cases the type stays as GetActivity gave it.
    if (presence.isWatching) activity.Type = DiscordActivity::ActivityType::Watching;
    activity.Party = {presence.partyID, presence.partySize, presence.partyMost};
    activity.Secrets.Join = presence.joinKey;
    discord.UpdateRichPresence(activity);
}
