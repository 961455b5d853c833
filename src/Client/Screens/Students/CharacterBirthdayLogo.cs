namespace Clubroom.Client.Screens.Students;

public sealed class CharacterBirthdayLogoLinkerModel
{
    /// <summary>Told once the logo is there; given what plays it.</summary>
    public Action<Action>? OnLoaded;
}

public sealed class CharacterBirthdayLogoViewModel : ViewModelBase
{
    public AnimModel? AnimModel;
}

/// <summary>The logo of a student's birthday.</summary>
public sealed class CharacterBirthdayLogoController : Controller<CharacterBirthdayLogoViewModel, CharacterBirthdayLogoLinkerModel>
{
    protected override void _Action(CharacterBirthdayLogoViewModel viewModel, CharacterBirthdayLogoLinkerModel? args) =>
        args?.OnLoaded?.Invoke(() => viewModel.AnimModel = new AnimModel().Add("birthday_character_show_logo"));
}
